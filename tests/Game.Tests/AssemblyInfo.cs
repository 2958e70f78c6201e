// There is one running engine at a time.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
