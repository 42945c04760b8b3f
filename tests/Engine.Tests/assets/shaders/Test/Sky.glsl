//! queue 2800
//! value _Color 1 1 1 1
//! value _TestDusk 1
//! depthwrite 0
//! cull 0
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { gl_Position = vec4(inPosition.xy, 1.0, 1.0); }
#else
void main() { pixel = _Color * _TestDusk; }
#endif
