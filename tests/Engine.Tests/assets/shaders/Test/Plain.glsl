//! value _Color 1 1 1 1
//! setting _Fade -2 -1 1e9 2e9
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() {
    fade();
    pixel = vec4(fogged(_Color.rgb), 1.0);
}
#endif
