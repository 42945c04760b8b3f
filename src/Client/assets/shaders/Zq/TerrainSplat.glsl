// Ground of up to ten layers, each laid over those before it as thickly as its channel of the three control pictures
// says; the first lies under everything. The overlay brings ten more over the same triangles: its colour comes
// multiplied by its share. A layer that repeats 0 times is left out. From above the layers would be
// stretched over cliffs, so those are painted from their sides, with the height as a coordinate.
//! queue 2000
//! texture _Ctrl0 black
//! texture _Ctrl1 black
//! texture _Ctrl2 black
//! texture _L0 grey
//! texture _L1 grey
//! texture _L2 grey
//! texture _L3 grey
//! texture _L4 grey
//! texture _L5 grey
//! texture _L6 grey
//! texture _L7 grey
//! texture _L8 grey
//! texture _L9 grey
//! value _TileA 1 1 1 1
//! value _TileB 1 1 1 1
//! value _TileC 1 1 1 1
//! value _LayerCount 0
//! value _Overlay 0
//! setting _SrcB 1
//! setting _DstB 0
//! setting _ZW 1
//! variant OVERLAY _Overlay
//! blend _SrcB _DstB
//! depthwrite _ZW
//! shadows take

#include "Engine/surface.glsl"

#ifdef VERTEX

out vec3 cliff;     // shares of the pictures from the east or west and from the north or south; height

void main() {
    place(inUv);
    vec3 n = max(abs(normalize(inNormal.xyz * (255.0 / 127.5) - (128.0 / 127.5))) - 0.5, 0.0);
    cliff = vec3(n.zx / (n.x + n.y + n.z), inPosition.y / 32768.0);     // the height in sides of a block, like the picture's coordinates
}

#else

in vec3 cliff;

// From the top down, so that a layer that isn't seen isn't read: most places have two or three. Cards tell a pixel's size on a texture by its
// neighbours, which may then read other layers: so the steps to them are taken before.
#define LAYER(layer, share, tile) if (share * free > 0.01) { color += paint(layer, tile) * (share * free); sum += share * free; } free *= 1.0 - share;

vec3 at, right, up;     // over the ground and in height, and from there to the next pixels

#ifdef CARD
vec3 paint(sampler2D layer, float tile) {
    vec3 a = at * tile, r = right * tile, u = up * tile;
    vec3 color = textureGrad(layer, a.xy, r.xy, u.xy).rgb;
    float side = cliff.x + cliff.y;
    if (side < 0.02) return color;
    return color * (1.0 - side) + textureGrad(layer, a.yz, r.yz, u.yz).rgb * cliff.x + textureGrad(layer, a.xz, r.xz, u.xz).rgb * cliff.y;
}
#else
// Three reads for one are too much to ask of a processor: the side that is looked at most takes it all.
vec3 paint(sampler2D layer, float tile) { return texture(layer, at.xy * tile).rgb; }
#endif

void main() {
    vec4 a = texture(_Ctrl0, surface.xy), b = vec4(0.0), c = vec4(0.0);
    float layers = _LayerCount;
#ifdef OVERLAY
    // Its first layer is the third channel of the first picture.
    b = texture(_Ctrl1, surface.xy);
    c = texture(_Ctrl2, surface.xy);
    a = vec4(a.zw, b.xy);
    b = vec4(b.zw, c.xy);
    c = vec4(c.zw, 0.0, 0.0);
#else
    if (layers > 4.0) b = texture(_Ctrl1, surface.xy);
    if (layers > 8.0) c = texture(_Ctrl2, surface.xy);
#endif
    a *= step(vec4(0.5, 1.5, 2.5, 3.5), vec4(layers)) * sign(_TileA);
    b *= step(vec4(4.5, 5.5, 6.5, 7.5), vec4(layers)) * sign(_TileB);
    c.xy *= step(vec2(8.5, 9.5), vec2(layers)) * sign(_TileC.xy);
#ifndef OVERLAY
    a.x = 1.0;
#endif

    vec3 color = vec3(0.0);
    float sum = 0.0, free = 1.0;     // of what was read, and what the layers so far let through
    at = vec3(surface.xy, cliff.z);
#ifdef CARD
    right = dFdx(at);
    up = dFdy(at);
#else
    if (max(cliff.x, cliff.y) > 1.0 - cliff.x - cliff.y) at.xy = cliff.x > cliff.y ? at.yz : at.xz;
#endif
    LAYER(_L9, c.y, _TileC.y)
    LAYER(_L8, c.x, _TileC.x)
    LAYER(_L7, b.w, _TileB.w)
    LAYER(_L6, b.z, _TileB.z)
    LAYER(_L5, b.y, _TileB.y)
    LAYER(_L4, b.x, _TileB.x)
    LAYER(_L3, a.w, _TileA.w)
    LAYER(_L2, a.z, _TileA.z)
    LAYER(_L1, a.y, _TileA.y)
    LAYER(_L0, a.x, _TileA.x)
#ifdef OVERLAY
    if (sum <= 0.0) discard;
    float share = 1.0 - free;
    pixel = vec4(fogged(lit(color / sum)) * share, share);
#else
    pixel = vec4(fogged(lit(color / sum)), 1.0);
#endif
}

#endif
