/*
 * Picks a command by the first argument and ends the process with the number that the command
 * returns. Faults in the content or the arguments end with 1, and a command line that fits no
 * pattern prints the usage and ends with 2. Exceptions that neither filter names are not caught
 * here.
 */
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using ContentBuilder.Figures;
using ContentBuilder.Sound;
using ContentBuilder.Tables;

try
{
    // Patterns with a rest take any number of further arguments and leave them to the command; the
    // others fix the count, so "sound" with only a recipe falls through to Help.
    return args switch
    {
        ["build", .. var rest] => BuildCommand.Build(new CommandLine(rest)),
        ["check", .. var rest] => BuildCommand.Check(new CommandLine(rest)),
        ["pack", .. var rest] => PackCommand.Run(new CommandLine(rest)),
        ["draw", .. var rest] => DrawCommand.Run(new CommandLine(rest)),
        ["effect-sheet", .. var rest] => EffectSheetCommand.Run(new CommandLine(rest)),
        ["battle-sheet", .. var rest] => BattleSheetCommand.Run(new CommandLine(rest)),
        ["figure-sheet", .. var rest] => FigureCommands.Run(new CommandLine(rest)),
        ["check-tables"] => TableCommands.Check("content"),
        ["write-tables", var folder] => TableCommands.Write("content", folder),
        ["sound", var recipe, var wave] => SoundBuilder.WriteWave(recipe, wave),
        _ => Help(),
    };
}
catch (Exception fault) when (fault is ContentException or ContentProblemsException or ArgumentException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
catch (TypeInitializationException fault) when (fault.InnerException is DllNotFoundException)
{
    // A native library that fails to load inside a static initializer arrives wrapped, which is
    // why the filter looks at the inner exception.
    Console.Error.WriteLine("ContentBuilder : error CONTENT: the drawing library doesn't load. README.md says what a bare Linux machine needs, above all libfontconfig1");
    return 1;
}

static int Help()
{
    Console.Error.WriteLine($"""
        {BuildCommand.Usage}
        {PackCommand.Usage}
        {DrawCommand.Usage}
        {EffectSheetCommand.Usage}
        {BattleSheetCommand.Usage}
        {FigureCommands.Usage}
        check-tables                                                        lists the faults in the data tables
        write-tables FOLDER                                                 writes all tables as they ship
        sound RECIPE OUT.wav                                                plays a recipe into a file
        """);
    return 2;
}
