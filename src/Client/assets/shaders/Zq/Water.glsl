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
    float broad = texture(_MainTex, surface.xy + vec2(0.013, 0.007) * now).g;
    float fine = texture(_MainTex, surface.yx * 2.7 - vec2(0.021, 0.034) * now).g;
    float crest = clamp((broad + fine - 1.42) * 2.0, -0.5, 1.0);

    vec3 way = normalize(ray);
    float grazing = 1.0 - abs(way.y);
    float mirror = grazing * grazing;
    mirror = (0.05 + 0.65 * mirror * mirror) * (0.8 + 0.4 * crest);
    vec3 sky = mix(fogColor.rgb, vec3(0.44, 0.62, 0.82), 0.3 + 0.4 * abs(way.y));
    vec3 color = mix(_BaseColor.rgb * (0.80 + 0.34 * crest), sky, mirror);

    // The sun's road: its broken image on the crests.
    float glint = max(dot(vec3(way.x, -way.y, way.z), sunWay.xyz), 0.0);
    glint = pow(glint, 28.0) * smoothstep(0.05, 0.7, crest);
    color += sun.rgb * glint;

    pixel = vec4(fogged(color), clamp(max(_BaseColor.a, mirror + 0.25) + glint, 0.0, 1.0));
}

#endif
