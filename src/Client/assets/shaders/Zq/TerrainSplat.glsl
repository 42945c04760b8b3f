// Up to ten ground textures, mixed by the channels of three control maps. Layers 11 to 20 come as a second
// sheet over the first: its maps begin where the last map of the first ends.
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

#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else

vec4 sum;       // colour times weight, and the weight
vec2 acrossX, acrossY;

void add(sampler2D layer, float tile, float weight) {
    // Most layers are absent at most places; the slopes are given, since neighbours may skip the read.
    if (weight < 0.004) return;
    sum += vec4(textureGrad(layer, surface.xy * tile, acrossX * tile, acrossY * tile).rgb, 1.0) * weight;
}

void main() {
    vec4 a = texture(_Ctrl0, surface.xy), b = texture(_Ctrl1, surface.xy), c = texture(_Ctrl2, surface.xy);
#ifdef OVERLAY
    a = vec4(a.ba, b.rg);
    b = vec4(b.ba, c.rg);
    c = vec4(c.ba, 0.0, 0.0);
#endif
    vec4 counted = vec4(_LayerCount) - vec4(0.5, 1.5, 2.5, 3.5);
    a *= step(0.0, counted);
    b *= step(0.0, counted - 4.0);
    c *= step(0.0, counted - 8.0);

    sum = vec4(0.0);
    acrossX = dFdx(surface.xy);
    acrossY = dFdy(surface.xy);
    add(_L0, _TileA.x, a.x);
    add(_L1, _TileA.y, a.y);
    add(_L2, _TileA.z, a.z);
    add(_L3, _TileA.w, a.w);
    add(_L4, _TileB.x, b.x);
    add(_L5, _TileB.y, b.y);
    add(_L6, _TileB.z, b.z);
    add(_L7, _TileB.w, b.w);
    add(_L8, _TileC.x, c.x);
    add(_L9, _TileC.y, c.y);
#ifdef OVERLAY
    float cover = clamp(sum.a, 0.0, 1.0);
    pixel = vec4(fogged(lit(sum.rgb / max(sum.a, 0.001))) * cover, cover);
#else
    if (sum.a < 0.004) add(_L0, _TileA.x, 1.0);
    pixel = vec4(fogged(lit(sum.rgb / sum.a)), 1.0);
#endif
}
#endif
