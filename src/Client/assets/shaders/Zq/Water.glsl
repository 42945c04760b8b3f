// A sheet of water: its flip-book twice over itself as ripples, clearer straight down than towards the horizon,
// where it mirrors the haze, with the sun glittering on it.
//! queue 3000
//! texture _MainTex grey
//! value _BaseColor 0.55 0.72 0.78 0.7
//! cull 0
//! blend 5 10
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

out vec3 ray;

void main() {
    place(inUv);
    ray = fromEye();
}

#else

in vec3 ray;

void main() {
    vec3 near = texture(_MainTex, surface.xy + vec2(0.013, 0.007) * now).rgb;
    vec3 wide = texture(_MainTex, surface.yx * 0.23 - vec2(0.005, 0.008) * now).rgb;
    float wave = dot(near, vec3(0.33)) + dot(wide, vec3(0.33));      // about 1 where it is calm
    vec3 way = normalize(ray);
    float grazing = 1.0 - abs(way.y);
    float mirror = 0.04 + 0.72 * grazing * grazing * grazing * grazing;

    vec3 body = _BaseColor.rgb * (0.42 + 0.5 * mix(near, wide, 0.4));
    vec3 sky = mix(fogColor.rgb, vec3(0.42, 0.60, 0.80), 0.35 + 0.25 * abs(way.y));
    vec3 color = mix(body, sky, mirror * clamp(0.55 + 0.45 * wave, 0.0, 1.0));

    vec3 slope = vec3(near.r - wide.g, 0.0, near.g - wide.b) * 0.35;
    vec3 thrown = reflect(way, normalize(vec3(0.0, 1.0, 0.0) + slope));
    float glint = max(dot(thrown, sunWay.xyz), 0.0);
    glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint;     // to the 32nd
    color += sun.rgb * glint * (0.35 + 0.65 * wave * wave) * 0.55;

    pixel = vec4(fogged(color), clamp(max(_BaseColor.a, mirror + 0.25) + glint, 0.0, 1.0));
}

#endif
