//! queue 2000
//! texture _MainTex white
//! value _Color 1 1 1 1
//! value _Cutoff 0
//! value _Cull 2
//! value _UVPan 0 0 1 1
//! value _UVOsc 0 0 0 0
//! value _UVOscPh 0 0 0 0
//! value _UVRot 0 0 0 0
//! value _Fade -2 -1 1e9 2e9
//! value _FadeCenter 0 0 0 0
//! value _Flat 0
//! value _StreamStart -10000
//! value _ZqStartupStart -10000
//! value _ZOffF 0
//! value _ZOffU 0
//! value _SrcBlend 1
//! value _DstBlend 0
//! value _ZWrite 1
//! value _ZqAlpha 1
