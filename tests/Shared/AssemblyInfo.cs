// The engine's clock, scenes and log belong to the process, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
