using ContentBuilder;
using ContentBuilder.Figures;
using ContentBuilder.Sound;
using ContentBuilder.Tables;

try
{
    return args switch
    {
        ["figure-sheet", .. var rest] => FigureCommands.Run("content", rest),
        ["check-tables"] => TableCommands.Check("content"),
        ["write-tables", var folder] => TableCommands.Write("content", folder),
        ["sound", var recipe, var wave] => SoundBuilder.WriteWave(recipe, wave),
        _ => 0,
    };
}
catch (ContentException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
catch (AggregateException faults) when (faults.InnerExceptions.All(fault => fault is ContentException))
{
    foreach (var fault in faults.InnerExceptions)
        Console.Error.WriteLine(fault.Message);
    return 1;
}
