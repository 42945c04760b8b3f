//! queue 2800
//! texture _CloudTex clear
//! texture _RingTex clear
//! value _CloudAmount 1
//! value _HasRing 0
