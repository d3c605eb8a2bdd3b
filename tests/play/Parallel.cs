using Xunit.Sdk;
using Xunit.v3;

// Each test plays in a process of its own, so tests of one class can run at the same time too. Without this setting, the longest class
// would still run when all others have ended.
[assembly: Parallelization(Mode = ParallelMode.All)]
