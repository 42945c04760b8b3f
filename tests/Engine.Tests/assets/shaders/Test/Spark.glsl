//! queue 3000
//! blend 5 10
//! depthwrite 0
//! cull 0
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = tint; }
#endif
