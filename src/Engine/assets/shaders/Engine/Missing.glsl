//! queue 2000
//! texture _MainTex white
//! value _Color 1 0 1 1
