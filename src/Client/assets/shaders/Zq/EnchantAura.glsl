// The shell of an enchanted weapon, for the glow's picture alone. It pulses between two colours while the cube's
// pattern wanders over it; _Rim makes its outline brighter than its middle.
//! queue 2000
//! cube _Cube
//! value _Color1 1 1 1 1
//! value _Color2 1 1 1 1
//! value _Period 1
//! value _Opacity 1
//! value _Rim 0
//! cull 0

#include "Engine/surface.glsl"

#ifdef VERTEX

out vec3 mirrored, light;

void main() {
    place(inUv);
    vec3 n = normalize(inNormal.xyz * (255.0 / 127.5) - (128.0 / 127.5)) * sqrt(inShape.xyz);
    vec4 outward = toScreenX * n.x + toScreenY * n.y + toScreenZ * n.z;
    // Half a unit thicker: a blade on its edge would slip between the pixels of so small a picture.
    gl_Position += outward * 0.5;

    // The normal as the camera sees it, with or without perspective.
    vec2 aside = outward.xy * vec2(length(rayX.xyz), length(rayY.xyz));
    float facing = sqrt(max(1.0 - dot(aside, aside), 0.0));
    vec3 way = reflect(vec3(0.0, 0.0, 1.0), vec3(aside, -facing)) + inPosition * inversesqrt(inShape.xyz) * 0.08;
    float s = sin(now * 1.3), c = cos(now * 1.3);
    mirrored = vec3(way.x * c - way.z * s, way.y, way.x * s + way.z * c);

    float pulse = 0.5 - 0.5 * cos(now * 6.2831853 / max(_Period, 0.01));
    light = mix(_Color1.rgb, _Color2.rgb, pulse) * _Opacity * (1.0 + _Rim * (1.0 - facing) * (1.0 - facing));
}

#else

in vec3 mirrored, light;

void main() { pixel = vec4(light * texture(_Cube, mirrored).rgb, 1.0); }

#endif
