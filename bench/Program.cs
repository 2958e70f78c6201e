using Bench;

// dotnet run -c Release --project bench -- frame
return args switch
{
    ["frame"] => FrameBench.Run(),
    ["start"] => StartBench.Run(),
    ["server"] => await ServerBench.RunAsync(),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine("usage: bench frame|start|server");
    return 2;
}
