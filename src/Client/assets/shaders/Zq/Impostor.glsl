// A far figure as a picture: an upright card that turns to the eye and shows the nearest of the views taken
// round the figure. The picture has its shading from a white light; colour and strength are the scene's.
//! queue 2450
//! texture _MainTex clear
//! value _Frames 8
//! value _Cutoff 0.4
//! value _StudioSun 1
//! value _StudioAmbient 1
//! setting _Color 1 1 1 1
//! setting _Fade -2 -1 1e9 2e9
//! setting _FadeCenter 0 0 0 0
//! setting _Radius 0
//! setting _Startup3D 1
//! setting _ZqStartupStart -10000
//! setting _StreamStart -10000
//! cull 0

#include "Engine/surface.glsl"

#ifdef VERTEX

/// The world's direction of something given in screen coordinates.
vec3 direction(vec4 onScreen) {
    return rayX.xyz * onScreen.x + rayY.xyz * onScreen.y + rayZ.xyz * onScreen.w;
}

void main() {
    place(inUv);
    vec3 toCard = direction(toScreenW);
    vec3 axisX = direction(toScreenX), axisZ = direction(toScreenZ);
    float turn = atan(-dot(toCard, axisX), -dot(toCard, axisZ));
    float view = mod(floor(turn / 6.2831853 * _Frames + 0.5) + _Frames, _Frames);
    surface.x = (view + inUv.x) / _Frames;

    // To the right of whoever looks at the card, as long as the card's own x axis.
    vec2 right = normalize(vec2(toCard.z, -toCard.x)) * inversesqrt(inShape.x);
    gl_Position = toScreenW + toScreenY * inPosition.y + (worldX * right.x + worldZ * right.y) * inPosition.x;
}

#else

void main() {
    vec4 figure = texture(_MainTex, surface.xy);
    fade();
    if (figure.a < _Cutoff) discard;
    const float sunny = 0.35;   // how far a figure is turned towards the sun, on the whole
    vec3 light = (ambient.rgb + sun.rgb * sunny) / (_StudioAmbient + _StudioSun * sunny);
    // The ground of the picture is black and clear: what filtering mixed in is taken out again.
    pixel = vec4(fogged(figure.rgb / figure.a * light), 1.0);
}

#endif
