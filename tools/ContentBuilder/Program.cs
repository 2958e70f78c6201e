using ContentBuilder;
using ContentBuilder.Figures;

try
{
    return args is ["figure-sheet", .. var rest] ? FigureCommands.Run("content", rest) : 0;
}
catch (ContentException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
