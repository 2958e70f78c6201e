namespace GameFramework.Kestrav;

/// <summary>Why the game's own server can't run. It ends with this number.</summary>
public enum OwnServerFault
{
    None = 0,

    /// <summary>Its sentence stands in the log.</summary>
    Other = 5,

    /// <summary>The players' file is damaged.</summary>
    Damaged = 3,

    /// <summary>Nothing can be written where the players' file lies.</summary>
    Unwritable = 4,
}
