// Clocks, input and GUI are one for the process, as in the program itself.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
