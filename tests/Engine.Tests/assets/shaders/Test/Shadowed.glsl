//! texture _MainTex white
//! value _Cutoff 0
//! variant CUTOUT _Cutoff
//! shadows cast take
#include "Engine/surface.glsl"
#ifdef VERTEX
void main() { place(inUv); }
#else
void main() {
    vec4 skin = texture(_MainTex, surface.xy);
#ifdef CUTOUT
    if (skin.a < _Cutoff) discard;
#endif
    pixel = vec4(lit(skin.rgb), 1.0);
}
#endif
