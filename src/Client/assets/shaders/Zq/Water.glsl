// A still sheet with moving pictures: clear from above, full of sky towards the horizon.
//! queue 3000
//! texture _MainTex white
//! value _BaseColor 0.6 0.75 0.8 0.65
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
    vec3 ripples = texture(_MainTex, surface.xy).rgb;
    float steep = abs(ray.y) * inversesqrt(dot(ray, ray));
    float mirror = pow(1.0 - steep, 4.0);
    vec3 sky = mix(fogColor.rgb, vec3(0.55, 0.70, 0.86), 0.5 * steep + 0.25);
    vec3 color = mix(ripples * _BaseColor.rgb, sky * (0.75 + 0.35 * ripples.g), 0.7 * mirror);
    pixel = vec4(fogged(color), mix(_BaseColor.a, 0.96, mirror));
}
#endif
