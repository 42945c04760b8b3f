//! queue 3000
//! value _Color 1 1 1 1
//! blend 5 1
//! depthwrite 0
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = _Color; }
#endif
