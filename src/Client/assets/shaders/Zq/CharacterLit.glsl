// Everything that is solid: scenery, doors, ships, weapons, characters.
//! queue 2000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _Cutoff 0
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0
//! value _UVRot 0
//! value _Flat 0
//! value _ZqAlpha 1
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
//! variant MOVING _UVPan _UVOsc _UVOscPh _UVRot
//! variant FLAT _Flat
//! cull _Cull
//! blend _SrcBlend _DstBlend
//! depthwrite _ZWrite
//! offset _ZOffF _ZOffU

#include "Engine/surface.glsl"
#include "Zq/moving.glsl"

#ifdef VERTEX
void main() { place(moving(inUv)); }
#else
void main() {
    fade();
    vec4 texel = texture(_MainTex, surface.xy);
#ifdef CUTOUT
    if (texel.a * _Color.a < _Cutoff) discard;
#endif
    vec3 color = lit(texel.rgb * _Color.rgb);
#ifdef FLAT
    color = mix(color, vec3(0.34, 0.36, 0.40), _Flat);
#endif
    pixel = vec4(fogged(color), _ZqAlpha);
}
#endif
