using Xunit.Sdk;
using Xunit.v3;

// Each test plays in a process of its own. If those of a class waited for each other, the longest class would end alone.
[assembly: Parallelization(Mode = ParallelMode.All)]
