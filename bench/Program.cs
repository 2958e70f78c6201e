/*
 * Picks a bench by the shape of the whole argument list and returns its exit code; a list that
 * fits no pattern prints the usage and gives 2. "frame" joins two benches with a single |, so the
 * second runs whatever the first returns. "play-once" needs exactly six values after its name.
 */
using Bench;
using Bench.Balance;
using ContentBuilder;

// dotnet run -c Release --project bench -- frame
return args switch
{
    ["frame"] => BattleBench.Run() | FrameBench.Run(),
    ["battle", .. var picture] => BattleBench.Run(picture.FirstOrDefault()),
    ["start"] => StartBench.Run(),
    ["server"] => await ServerBench.RunAsync(),
    ["play", .. var options] => await PlayBench.RunAsync(options),
    ["play-once", var install, var login, var http, var account, var picture, var windows] =>
        PlayedGame.Run(install, int.Parse(login), int.Parse(http), account, picture, bool.Parse(windows)),
    ["balance", .. var options] => await BalanceBench.RunAsync(new CommandLine(options)),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine($"usage: bench frame|battle [PICTURE]|start|server|play [RUNS [PICTURES]]|{BalanceBench.Usage}");
    return 2;
}
