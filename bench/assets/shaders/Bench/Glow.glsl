//! queue 3000
//! texture _MainTex white
//! cull 0
//! blend 5 1
//! depthwrite 0

#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = texture(_MainTex, surface.xy) * tint; }
#endif
