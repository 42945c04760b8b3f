// Flames, lamps, light shafts: adds to what lies behind it and goes out in the fog.
//! queue 3000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0 0 0
//! value _UVRot 0 0 0 0
//! setting _Cull 2
//! setting _Fade -2 -1 1e9 2e9
//! setting _FadeCenter 0 0 0 0
//! setting _StreamStart -10000
//! setting _ZqStartupStart -10000
//! variant MOVING _UVPan _UVOsc _UVRot
//! cull _Cull
//! blend 5 1
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX
#include "Zq/model.glsl"

void main() { place(moved(inUv)); }

#else

void main() {
    float there = 1.0 - clamp(surface.w, 0.0, 1.0);
#ifdef FADING
    there *= abs(presence);     // light can simply be dimmed
#endif
    vec4 glow = texture(_MainTex, surface.xy) * _Color;
    pixel = vec4(glow.rgb * there, glow.a);
}

#endif
