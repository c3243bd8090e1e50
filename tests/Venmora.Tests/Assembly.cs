// Every test makes its own world, and sessions and preferences belong to the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
