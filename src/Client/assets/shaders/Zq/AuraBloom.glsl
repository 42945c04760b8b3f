// Pass 0 blurs _Glow sideways, pass 1 upwards; pass 2 lays it over the camera's picture.
//! queue 3000
//! texture _Glow clear
//! value _Pass 0
//! value _Spread 1.6
//! value _Intensity 7
//! value _DstBlend 0
//! variant OVER _DstBlend
//! cull 0
//! blend 1 _DstBlend
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

void main() {
    place(inUv);
    vec2 reach = (_Pass == 0.0 ? vec2(0.3, 0.0) : vec2(0.0, 0.3)) * _Spread / vec2(textureSize(_Glow, 0));
    surface = vec4(gl_Position.xy * 0.5 + 0.5, reach);
}

#elif defined(OVER)

void main() {
    vec3 glow = texture(_Glow, surface.xy).rgb * _Intensity;
    float peak = max(glow.r, max(glow.g, glow.b));
    // Held back before it turns white and swallows the weapon. It hides a little of what lies behind it, or it would
    // have no colour on sunlit ground.
    float share = 1.0 / (1.0 + peak);
    pixel = vec4(glow, 0.65 * peak) * share;
    pixel.rgb += 0.2 * pow(peak * share, 3.0);     // the core is paler
}

#else

void main() { pixel = 0.5 * (texture(_Glow, surface.xy - surface.zw) + texture(_Glow, surface.xy + surface.zw)); }

#endif
