// Quads as their texture and their colour say: without light and without fog.
//! queue 3000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! cull 0
//! blend 5 10
//! depthwrite 0
#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = texture(_MainTex, surface.xy) * tint * _Color; }
#endif
