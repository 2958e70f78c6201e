// There is one running engine at a time in a process.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
[assembly: Xunit.TestFramework("GameTests.Runner.SideBySideFramework", "Game.Tests")]
