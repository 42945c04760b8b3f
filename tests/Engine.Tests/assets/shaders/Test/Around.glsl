//! cube _Around
//! value _Way 0 0 1
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = texture(_Around, _Way); }
#endif
