namespace ContentBuilder.Tables;

/// <summary>
/// The levels of the castles' rooms. The people of a room are as strong as those of a stage; what players read is the soul level that
/// their devils should have, less the tenth above it from which on a door doesn't warn them.
/// </summary>
internal static class CastleLevels
{
    public const int Rooms = 5;

    private const double Margin = 1.1;

    public static int StageOf(SourceRow castle, int room, int choice = 1) => castle.Number("level") + ((room - 1) * castle.Number("level_step")) + choice - 1;

    public static int LevelOf(DesignerSource source, SourceRow castle, int room, int choice = 1) =>
        (int)Math.Round(StageOf(castle, room, choice) * source.Number(room == Rooms ? "castle_souls_master" : "castle_souls") / Margin);
}
