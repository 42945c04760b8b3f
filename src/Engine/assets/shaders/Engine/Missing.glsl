//! queue 2000
//! texture _MainTex white
//! value _Color 1 0 1 1
//! cull 0

#include "Engine/surface.glsl"

#ifdef VERTEX
void main() { place(inUv); }
#else
void main() {
    fade();
    pixel = vec4(fogged(lit(texture(_MainTex, surface.xy).rgb * _Color.rgb)), 1.0);
}
#endif
