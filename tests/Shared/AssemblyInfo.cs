using Xunit.Sdk;
using Xunit.v3;

// The engine's clock, scenes and log belong to the process, so tests take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]

// By default their order follows from the folder that they lie in, and what fails in one passes in another.
[assembly: TestCollectionOrderer(typeof(UnorderedTestCollectionOrderer))]
[assembly: TestMethodOrderer(typeof(UnorderedTestMethodOrderer))]
[assembly: TestCaseOrderer(typeof(UnorderedTestCaseOrderer))]
