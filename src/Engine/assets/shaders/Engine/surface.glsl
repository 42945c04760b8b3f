// Every surface shader includes this first. A vertex shader calls place(uv); a fragment shader calls fade()
// and makes its colour from `surface` with lit() and fogged(). The shader's own properties are known by name.
// CARD is defined where a graphics card draws; elsewhere a processor does, to which each read of a texture is dear.

layout(std140) uniform Scene {
    vec4 sun;           // colour
    vec4 sunWay;        // towards it, in the world
    vec4 ambient;
    vec4 fogColor;      // w: how bright the air is, 1 by day
    vec4 fogRange;      // fog = depth * x + y
    vec4 eye;           // and the time in seconds
    vec4 rayX, rayY, rayZ;          // from screen coordinates back to the world's directions
    vec4 worldX, worldY, worldZ;    // the world's axes on the screen,
    vec4 worldW;                    // and the place of the eye
    vec4 shadowX, shadowY, shadowZ, shadowW;    // from screen coordinates to the sun's view; w: a pixel of it, as much in depth, nothing, how dark shadows are
};

layout(std140) uniform Draw {
    vec4 values[VALUES];
#ifdef SKINNED
    vec4 figure[6];     // as the instance inputs below
    vec4 joints[768];   // three rows each, into the space of the figure's root
#endif
};

#define now eye.w

#ifdef VERTEX

layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec4 inNormal;
layout(location = 2) in vec2 inUv;
#ifdef SKINNED
layout(location = 3) in vec4 inWeights;
layout(location = 4) in uvec4 inJoints;
#elif defined(QUADS)
layout(location = 3) in vec4 inColor;
layout(location = 4) in vec4 inCustom;
out vec4 tint, custom;      // of particles, trails, lines and letters
#else
layout(location = 5) in vec4 toScreenX;
layout(location = 6) in vec4 toScreenY;
layout(location = 7) in vec4 toScreenZ;
layout(location = 8) in vec4 toScreenW;
layout(location = 9) in vec4 inLight;       // towards the sun in the thing's own space; w: how much of it is there
layout(location = 10) in vec4 inShape;      // 1 / scale^2
#endif

out vec4 surface;       // u, v, how far it is turned towards the sun (-1 to 1), fog
#ifdef FADING
flat out float presence;
#endif
#ifdef SHADED
out vec3 sunView;
#endif

void place(vec2 uv) {
    vec3 n = inNormal.xyz * (255.0 / 127.5) - (128.0 / 127.5);
#ifdef SKINNED
    int a = int(inJoints.x) * 3;
#ifdef Joints1
    vec4 r0 = joints[a], r1 = joints[a + 1], r2 = joints[a + 2];
#else
    int b = int(inJoints.y) * 3;
    vec4 r0 = joints[a] * inWeights.x + joints[b] * inWeights.y;
    vec4 r1 = joints[a + 1] * inWeights.x + joints[b + 1] * inWeights.y;
    vec4 r2 = joints[a + 2] * inWeights.x + joints[b + 2] * inWeights.y;
#ifdef Joints4
    int c = int(inJoints.z) * 3, d = int(inJoints.w) * 3;
    r0 += joints[c] * inWeights.z + joints[d] * inWeights.w;
    r1 += joints[c + 1] * inWeights.z + joints[d + 1] * inWeights.w;
    r2 += joints[c + 2] * inWeights.z + joints[d + 2] * inWeights.w;
#endif
#endif
    vec4 p = vec4(inPosition, 1.0);
    vec3 q = vec3(dot(r0, p), dot(r1, p), dot(r2, p));
    gl_Position = figure[0] * q.x + figure[1] * q.y + figure[2] * q.z + figure[3];
    n = vec3(dot(r0.xyz, n), dot(r1.xyz, n), dot(r2.xyz, n));
    float turned = dot(n, figure[4].xyz) * inversesqrt(dot(n * n, figure[5].xyz));
#ifdef FADING
    presence = figure[4].w;
#endif
#elif defined(QUADS)
    gl_Position = worldX * inPosition.x + worldY * inPosition.y + worldZ * inPosition.z + worldW;
    float turned = dot(n, sunWay.xyz);
    tint = inColor;
    custom = inCustom;
#else
    gl_Position = toScreenX * inPosition.x + toScreenY * inPosition.y + toScreenZ * inPosition.z + toScreenW;
    float turned = dot(n, inLight.xyz) * inversesqrt(dot(n * n, inShape.xyz));
#ifdef FADING
    presence = inLight.w;
#endif
#endif
    surface = vec4(uv, turned, gl_Position.w * fogRange.x + fogRange.y);
#ifdef SHADED
    sunView = shadowX.xyz * gl_Position.x + shadowY.xyz * gl_Position.y + shadowZ.xyz * gl_Position.w + shadowW.xyz;
#endif
}

/// From the eye to the vertex, in the world's directions.
vec3 fromEye() {
    return rayX.xyz * gl_Position.x + rayY.xyz * gl_Position.y + rayZ.xyz * gl_Position.w;
}

#else

in vec4 surface;
#ifdef QUADS
in vec4 tint, custom;
#endif
#ifdef FADING
flat in float presence;
#endif
#ifdef CASTING
vec4 pixel;             // goes nowhere, and with it all that it is made of; what is cut out stays so
#else
out vec4 pixel;
#endif

/// Leaves out part of the pixels in an even grain. Of two things that replace each other at one place each
/// gets the pixels that the other leaves free. Textures are read before: cards tell a pixel's size on them by its
/// neighbours, which may be gone afterwards.
void fade() {
#ifdef FADING
    float grain = fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
    if (presence >= 0.0 ? grain >= presence : grain < 1.0 + presence) discard;
#endif
}

#ifdef SHADED
in vec3 sunView;
uniform sampler2DShadow shadowMap;

/// How much of the sun's light gets here. At the border of what its view covers shadows go out.
float sunlight() {
    vec2 border = abs(sunView.xy * 2.0 - 1.0);
    float dark = shadowW.w * clamp(6.0 - 6.0 * max(border.x, border.y), 0.0, 1.0);
    if (dark <= 0.0 || surface.z <= 0.0) return 1.0;
    // Before the surface by as much as its own depth changes over the neighbours that are read: otherwise it would
    // darken itself in stripes.
    vec3 at = sunView;
    at.z -= shadowY.w * (1.0 + 2.0 * min(sqrt(max(1.0 - surface.z * surface.z, 0.0)) / surface.z, 8.0));
    float free = 0.0;
#ifdef CARD
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) free += texture(shadowMap, at + vec3(x, y, 0.0) * shadowX.w);
    free /= 9.0;
#else
    for (int i = 0; i < 4; i++) free += texture(shadowMap, at + vec3(float(i & 1) - 0.5, float(i >> 1) - 0.5, 0.0) * shadowX.w);
    free *= 0.25;
#endif
    return 1.0 - dark * (1.0 - free);
}
#else
#define sunlight() 1.0
#endif

/// Sun and sky on a colour. The side away from the sun keeps some shape, and what is very bright is held back
/// before it turns into one flat patch.
vec3 lit(vec3 color) {
    float turned = surface.z;
    vec3 light = color * (ambient.rgb * (1.0 + 0.14 * turned) + sun.rgb * (max(turned, 0.0) * sunlight()));
    return light * (1.14 - 0.25 * light);
}

vec3 fogged(vec3 color) {
    return mix(color, fogColor.rgb, clamp(surface.w, 0.0, 1.0));
}

#endif
