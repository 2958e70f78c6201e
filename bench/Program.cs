using Bench;

// dotnet run -c Release --project bench -- frame
return args switch
{
    ["frame"] => BattleBench.Run() | FrameBench.Run(),
    ["battle", .. var picture] => BattleBench.Run(picture.FirstOrDefault()),
    ["start"] => StartBench.Run(),
    ["server"] => await ServerBench.RunAsync(),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine("usage: bench frame|battle [PICTURE]|start|server");
    return 2;
}
