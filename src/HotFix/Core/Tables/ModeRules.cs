namespace HotFix.Kestrav;

/// <summary>Numbers of the valley and the castles that stand in no table and bind game, server and builder.</summary>
public static class ModeRules
{
    /// <summary>The master of a castle waits here.</summary>
    public const int LastRoom = 5;

    /// <summary>Whose soul levels are on average so much above a room's level wins there, as a rule.</summary>
    public const float NeededSouls = 1.1f;

    /// <summary>Stands in the place of a key's price when no more can be bought.</summary>
    public const int NotForSale = 911;

    /// <summary>Seconds between two videos for a key of the valley, and between two for its mojo.</summary>
    public const int ValleyKeyVideoPause = 1800;
    public const int ValleyMaginaVideoPause = 3600;
}
