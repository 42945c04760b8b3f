// Signboards and orbs at the names, in the queue of Zq/NamePlate.
//! queue 3500
//! texture _MainTex white
//! setting _Hidable 1
//! cull 0
//! blend 5 10
//! depthwrite 0
//! depthtest _Hidable
#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = texture(_MainTex, surface.xy) * tint; }
#endif
