// Clocks, the current scene and the GUI are static: one test at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
