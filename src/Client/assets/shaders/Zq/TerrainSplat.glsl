//! queue 2000
//! texture _Ctrl0 black
//! texture _Ctrl1 black
//! texture _Ctrl2 black
//! texture _L0 grey
//! texture _L1 grey
//! texture _L2 grey
//! texture _L3 grey
//! texture _L4 grey
//! texture _L5 grey
//! texture _L6 grey
//! texture _L7 grey
//! texture _L8 grey
//! texture _L9 grey
//! value _TileA 1 1 1 1
//! value _TileB 1 1 1 1
//! value _TileC 1 1 1 1
//! value _LayerCount 0
//! value _Overlay 0
//! value _SrcB 1
//! value _DstB 0
//! value _ZW 1
