//! queue 3000
//! texture _MainTex white
//! value _BaseColor 0.6 0.75 0.8 0.65
