// Everything solid: scenery, doors, ships, weapons and people.
//! queue 2000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _Cutoff 0
//! value _Flat 0
//! value _ZqAlpha 1
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0 0 0
//! value _UVRot 0 0 0 0
//! setting _Cull 2
//! setting _Fade -2 -1 1e9 2e9
//! setting _FadeCenter 0 0 0 0
//! setting _StreamStart -10000
//! setting _ZqStartupStart -10000
//! setting _ZOffF 0
//! setting _ZOffU 0
//! setting _SrcBlend 1
//! setting _DstBlend 0
//! setting _ZWrite 1
//! variant CUTOUT _Cutoff
//! variant SILHOUETTE _Flat
//! variant MOVING _UVPan _UVOsc _UVRot
//! cull _Cull
//! blend _SrcBlend _DstBlend
//! depthwrite _ZWrite
//! offset _ZOffF _ZOffU
//! shadows cast take

#include "Engine/surface.glsl"

#ifdef VERTEX
#include "Zq/model.glsl"

void main() { place(moved(inUv)); }

#else

void main() {
    vec4 skin = texture(_MainTex, surface.xy);
    fade();
#ifdef CUTOUT
    if (skin.a * _Color.a < _Cutoff) discard;
#endif
    vec3 color = lit(skin.rgb * _Color.rgb);
#ifdef SILHOUETTE
    // The whole part in its mean colour, pulled towards one cool tone.
    vec3 mean = textureLod(_MainTex, vec2(0.5), 12.0).rgb * _Color.rgb;
    color = mix(color, mix(vec3(0.27, 0.29, 0.33), mean * 0.75, 0.4), _Flat);
#endif
    pixel = vec4(fogged(color), _ZqAlpha);
}

#endif
