// Light: added to what is behind it, gone in the fog.
//! queue 3000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0
//! value _UVRot 0
//! setting _Cull 2
//! setting _Fade -2 -1 1e9 2e9
//! setting _FadeCenter 0 0 0 0
//! setting _StreamStart -10000
//! setting _ZqStartupStart -10000
//! variant MOVING _UVPan _UVOsc _UVOscPh _UVRot
//! cull _Cull
//! blend 1 1
//! depthwrite 0

#include "Engine/surface.glsl"
#include "Zq/moving.glsl"

#ifdef VERTEX
void main() { place(moving(inUv)); }
#else
void main() {
    fade();
    vec4 texel = texture(_MainTex, surface.xy) * _Color;
    pixel = vec4(texel.rgb * (1.0 - clamp(surface.w, 0.0, 1.0)), texel.a);   // the blending multiplies by alpha
}
#endif
