using Bench;

// dotnet run -c Release --project bench -- frame
return args is ["frame", ..] ? FrameBench.Run() : Fail();

static int Fail()
{
    Console.Error.WriteLine("usage: bench frame");
    return 2;
}
