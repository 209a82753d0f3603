using Xunit.Sdk;
using Xunit.v3;

// The engine's clock, scenes and log belong to the process, so tests run one after the other.
[assembly: Parallelization(Mode = ParallelMode.None)]

// By default the order of tests depends on the folder of the project, so that a test could fail in one folder only.
[assembly: TestCollectionOrderer(typeof(UnorderedTestCollectionOrderer))]
[assembly: TestMethodOrderer(typeof(UnorderedTestMethodOrderer))]
[assembly: TestCaseOrderer(typeof(UnorderedTestCaseOrderer))]
