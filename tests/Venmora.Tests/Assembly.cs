// Every test makes its own world, and there is one current world in a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
