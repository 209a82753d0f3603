using Xunit.Sdk;
using Xunit.v3;

// The engine's clock, scenes and log belong to the process, so tests take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]
