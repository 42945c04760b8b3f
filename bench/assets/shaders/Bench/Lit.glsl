//! queue 2000
//! texture _MainTex white
//! value _Color 1 1 1 1

#include "Engine/surface.glsl"

#ifdef VERTEX
void main() {
    place(inUv);
    surface.z = 0.45 + 0.65 * max(surface.z, 0.0);
}
#else
void main() {
    pixel = vec4(fogged(texture(_MainTex, surface.xy).rgb * _Color.rgb * surface.z), 1.0);
}
#endif
