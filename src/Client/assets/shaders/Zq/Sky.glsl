// From the haze at the horizon up to the blue, with the sun, drifting clouds and a ring of far banks. At night the sun is the moon.
//! queue 2800
//! texture _CloudTex clear
//! texture _RingTex clear
//! value _CloudAmount 1
//! value _HasRing 0
//! value _GreyCloud 0
//! value _GreyRing 0
//! value _Night 0
//! value _Dusk 0
//! value _HazeTint 1 1 1 1
//! value _ZqFogColor 0.6 0.7 0.8 1
//! value _ZqSunDir 0.4 0.8 -0.45 1
//! variant RING _HasRing
//! cull 0
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX

out vec3 ray;

void main() {
    gl_Position = vec4(inPosition.xy, 1.0, 1.0);
    ray = fromEye();
}

#else

in vec3 ray;

// A picture without alpha is white, and as thick as it is bright.
vec4 veil(vec4 picture, float grey) { return mix(picture, vec4(1.0, 1.0, 1.0, dot(picture.rgb, vec3(1.0 / 3.0))), grey); }

// One in a few cells of a grid round the viewer has a star.
float stars(vec3 way) {
    vec3 at = way * 70.0;
    vec3 luck = fract(floor(at) * vec3(0.1031, 0.1030, 0.0973));
    luck += dot(luck, luck.yxz + 33.33);
    luck = fract((luck.xxy + luck.yxx) * luck.zyx);
    float off = length(fract(at) - 0.25 - 0.5 * luck);
    return (1.0 - smoothstep(0.03, 0.17, off)) * smoothstep(0.6, 1.0, fract(luck.x * 17.0 + luck.y * 31.0)) * 1.5;
}

void main() {
    vec3 way = normalize(ray);
    vec3 haze = _ZqFogColor.rgb * _HazeTint.rgb;
    float up = max(way.y, 0.0);
    float towards = max(dot(way, normalize(_ZqSunDir.xyz)), 0.0);

    // Deep blue overhead; the haze takes on the sun's warmth near it.
    float height = 1.0 - exp2(-9.0 * up);
    vec3 blue = mix(vec3(0.50, 0.68, 0.86), vec3(0.20, 0.40, 0.70), up);
    blue = mix(blue, mix(vec3(0.80, 0.58, 0.56), vec3(0.22, 0.28, 0.56), sqrt(up)), _Dusk);
    blue = mix(blue, mix(vec3(0.06, 0.09, 0.19), vec3(0.01, 0.02, 0.07), up), _Night);
    float glow = towards * towards * towards * towards * (1.0 - _Night);
    vec3 color = mix(haze + vec3(0.10, 0.06, 0.0) * glow, blue, height);
    color += mix(vec3(1.0, 0.86, 0.62), vec3(0.4, 0.5, 0.7), _Night) * (0.10 * glow + 0.22 * pow(towards, 48.0));
    if (_Night > 0.5) color += stars(way) * height * (2.0 * _Night - 1.0);

    if (way.y > 0.015) {
        // Clouds lie on a sheet overhead and sink into the haze.
        vec2 sheet = way.xz / (way.y + 0.14);
        vec4 cloud = veil(texture(_CloudTex, sheet * 0.27 + vec2(0.0021, 0.0008) * now), _GreyCloud);
        float cover = cloud.a * _CloudAmount * smoothstep(0.015, 0.24, way.y);
        color = mix(color, cloud.rgb * _HazeTint.rgb * mix(vec3(0.97, 0.98, 1.0), vec3(1.06, 1.02, 0.95), glow), cover * 0.92);
    }
    color += vec3(1.0, 0.95, 0.82) * smoothstep(0.9993, 0.9997, towards);

#ifdef RING
    if (way.y < 0.16) {
        // Read by the angle; its jump behind the viewer's back must not be taken for a slope.
        float turn = atan(way.x, way.z) * 0.15915494;
        float rise = clamp(way.y / 0.16, 0.0, 1.0);
        vec4 bank = veil(textureLod(_RingTex, vec2(turn + 0.5, rise), 0.0), _GreyRing);
        color = mix(color, haze * (1.0 + 0.07 * rise), bank.a * 0.45);
    }
#endif
    // What the fog swallows ends in just this colour.
    color = mix(haze, color, smoothstep(-0.01, 0.05, way.y));
    pixel = vec4(color, 1.0);
}

#endif
