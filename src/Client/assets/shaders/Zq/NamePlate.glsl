// Names over heads: the font's texture says how much of a pixel a letter covers. After water and effects, and never fogged.
//! queue 3500
//! texture _MainTex clear
//! setting _Hidable 1
//! cull 0
//! blend 5 10
//! depthwrite 0
//! depthtest _Hidable
#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else
void main() { pixel = vec4(tint.rgb, tint.a * texture(_MainTex, surface.xy).a); }
#endif
