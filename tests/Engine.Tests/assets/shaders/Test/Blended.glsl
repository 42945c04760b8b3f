//! queue 3000
//! setting _SrcBlend 1
//! setting _DstBlend 0
//! blend _SrcBlend _DstBlend
//! depthwrite 0
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = tint; }
#endif
