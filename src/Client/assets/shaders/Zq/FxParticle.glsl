// The particles of effects. They cover what is behind them (_AlphaMode), or add to it, darken it or screen it.
//! queue 3000
//! texture _MainTex white
//! value _MainTex_ST 1 1 0 0
//! value _Boost 1
//! value _Dim 1
//! value _AlphaMode 0
//! setting _Lighten 1
//! setting _SrcBlend 1
//! setting _DstBlend 1
//! setting _Cull 0
//! variant COVERING _AlphaMode
//! cull _Cull
//! blend _SrcBlend _DstBlend
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

void main() {
    place(inUv * _MainTex_ST.xy + _MainTex_ST.zw);
    // A little nearer, at the same place on the screen: or a flash would be lost in the body that it hits, a circle in uneven ground.
    gl_Position = mix(worldW, gl_Position, max(1.0 - 6.0 / length(inPosition), 0.5));
    tint.rgb *= inCustom.rgb * (_Boost * _Dim);
#ifndef COVERING
    tint.a *= 1.0 - clamp(surface.w, 0.0, 1.0);
#endif
}

#else

void main() {
    vec4 color = texture(_MainTex, surface.xy) * tint;
#ifdef COVERING
    pixel = vec4(fogged(color.rgb), color.a);
#else
    // These blendings don't weigh with alpha, so a fade must be in the colour.
    vec3 light = color.rgb * color.a;
    pixel = vec4(light, max(light.r, max(light.g, light.b)));
#endif
}

#endif
