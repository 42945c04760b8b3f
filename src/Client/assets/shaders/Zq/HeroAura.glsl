// The streaks round a hero: light added to what lies behind it. The colour may be brighter than white.
//! queue 3000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! cull 0
//! blend 1 1
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

void main() { place(inUv); }

#else

void main() {
    vec4 color = texture(_MainTex, surface.xy) * tint * _Color;
    vec3 light = color.rgb * color.a;
    pixel = vec4(light, max(light.r, max(light.g, light.b)));
}

#endif
