//! queue 3000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _Cull 2
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0 0 0
//! value _UVRot 0 0 0 0
//! value _Fade -2 -1 1e9 2e9
//! value _FadeCenter 0 0 0 0
//! value _StreamStart -10000
//! value _ZqStartupStart -10000
