//! texture _MainTex white
//! depthwrite 0
//! cull 0
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() {
    gl_Position = vec4(inPosition.xy, 0.0, 1.0);
    surface = vec4(inUv, 0.0, 0.0);
}
#else
void main() { pixel = texture(_MainTex, surface.xy).rbga * vec4(0.5, 1.0, 1.0, 1.0); }
#endif
