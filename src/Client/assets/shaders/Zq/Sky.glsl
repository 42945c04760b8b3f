// Behind everything: blue above, haze at the horizon, the sun, clouds that drift.
//! queue 2800
//! texture _CloudTex clear
//! texture _RingTex clear
//! value _CloudAmount 1
//! value _HasRing 0
//! value _ZqFogColor 0.68 0.67 0.64 1
//! value _ZqSunDir 0.4 0.8 -0.45 1
//! cull 0
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX
out vec3 ray;
void main() {
    gl_Position = vec4(inPosition.xy, 1.0, 1.0);
    surface = vec4(0.0);
    ray = fromEye();
}
#else
in vec3 ray;

const float cloudHeight = 0.16, ringHeight = 0.30;

void main() {
    vec3 way = normalize(ray), towardsSun = normalize(_ZqSunDir.xyz);
    float up = max(way.y, 0.0), near = max(dot(way, towardsSun), 0.0);

    vec3 color = mix(vec3(0.60, 0.76, 0.92), vec3(0.22, 0.42, 0.74), pow(up, 0.55));
    color += vec3(1.0, 0.86, 0.62) * (0.16 * pow(near, 6.0) + 0.35 * pow(near, 90.0)) + smoothstep(0.9993, 0.9997, near);

    // Clouds lie on a wide flat dome; towards the horizon they grow small and thin out.
    vec2 place = way.xz / (up + cloudHeight);
    vec4 cloud = texture(_CloudTex, place * 0.16 + now * vec2(0.0011, 0.0005));
    color = mix(color, cloud.rgb * (0.92 + 0.16 * near), cloud.a * _CloudAmount * smoothstep(0.02, 0.22, up));

    float haze = 1.0 - smoothstep(-0.02, 0.24, way.y);
    color = mix(color, _ZqFogColor.rgb, haze * haze);
    if (_HasRing > 0.5 && way.y < ringHeight) {
        // Mirrored half-way round, so that the picture's two ends never meet.
        float round = abs(atan(way.x, way.z)) * 0.31830989;
        vec4 ring = textureLod(_RingTex, vec2(round, clamp(way.y / ringHeight, 0.004, 0.996)), 0.0);
        color = mix(color, mix(_ZqFogColor.rgb, ring.rgb, 0.5 * up / ringHeight), ring.a);
    }
    pixel = vec4(color, 1.0);
}
#endif
