//! queue 2450
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _Frames 8
//! value _Cutoff 0.4
//! value _Fade -2 -1 1e9 2e9
//! value _FadeCenter 0 0 0 0
//! value _Radius 0
//! value _Startup3D 1
//! value _ZqStartupStart -10000
//! value _StreamStart -10000
