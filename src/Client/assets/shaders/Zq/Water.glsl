// A sheet of water: its flip-book twice over itself, times its colour; clearer straight down than towards the horizon,
// where it mirrors the haze, with the sun glittering on it.
//! queue 3000
//! texture _MainTex white
//! value _BaseColor 0.55 0.72 0.78 0.7
//! cull 0
//! blend 5 10
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

out vec3 ray;
flat out float calm;    // the frame's mean brightness: what is brighter is a crest

void main() {
    place(inUv);
    ray = fromEye();
    calm = max(dot(textureLod(_MainTex, vec2(0.5), 16.0).rgb, vec3(1.0)), 0.05);
}

#else

in vec3 ray;
flat in float calm;

void main() {
    vec4 broad = texture(_MainTex, surface.xy + vec2(0.013, 0.007) * now);
    vec4 fine = texture(_MainTex, surface.yx * 2.7 - vec2(0.021, 0.034) * now);
    vec4 frame = (broad + fine) * 0.5;
    vec4 water = frame * _BaseColor;
    float crest = clamp((dot(frame.rgb, vec3(1.0)) / calm - 1.0) * 2.5 + 0.15, -0.5, 1.0);

    vec3 way = normalize(ray);
    float grazing = 1.0 - abs(way.y);
    float mirror = grazing * grazing;
    mirror = (0.05 + 0.65 * mirror * mirror) * (0.8 + 0.4 * crest);
    vec3 sky = mix(fogColor.rgb, vec3(0.44, 0.62, 0.82) * fogColor.w, 0.3 + 0.4 * abs(way.y));
    vec3 color = mix(water.rgb, sky, mirror);

    // The sun's road: its broken image on the crests.
    float glint = max(dot(vec3(way.x, -way.y, way.z), sunWay.xyz), 0.0);
    glint = pow(glint, 28.0) * smoothstep(0.05, 0.7, crest);
    color += sun.rgb * glint;

    pixel = vec4(fogged(color), clamp(max(water.a, mirror + 0.25) + glint, 0.0, 1.0));
}

#endif
