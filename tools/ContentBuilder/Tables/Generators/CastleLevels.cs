using HotFix.Kestrav;

namespace ContentBuilder.Tables;

/// <summary>
/// The levels of the castles' rooms. The people of a room are as strong as those of a stage; what players read is the soul level that
/// their devils should have, less what a door wants above it before it stops warning them.
/// </summary>
internal static class CastleLevels
{
    public const int Rooms = ModeRules.LastRoom;

    public static int StageOf(SourceRow castle, int room, int choice = 1) => castle.Number("level") + ((room - 1) * castle.Number("level_step")) + choice - 1;

    public static int LevelOf(DesignerSource source, SourceRow castle, int room, int choice = 1) =>
        (int)Math.Round(StageOf(castle, room, choice) * source.Number(room == Rooms ? "castle_souls_master" : "castle_souls") / ModeRules.NeededSouls);
}
