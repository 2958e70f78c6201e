namespace HotFix.Kestrav;

/// <summary>The helpers that run for a bought or earned time.</summary>
public static class TimedFunction
{
    /// <summary>The game summons and merges by itself.</summary>
    public const int Automatic = 1;

    public const int FasterSummons = 2;
    public const int FasterBattles = 3;

    /// <summary>Chests on the way are picked up.</summary>
    public const int PickUpChests = 4;

    /// <summary>Gold goes to the devils in battle.</summary>
    public const int LevelUp = 5;

    /// <summary>The item that a video brings for a helper has this number and the helper's.</summary>
    public const int VideoItems = 520;

    /// <summary>Counts seconds down in frames of game time; true when none is left.</summary>
    internal static bool IsOver(ref long seconds, ref float second)
    {
        if (seconds > 0)
        {
            second += GameEngine.Current.Clock.DeltaTime;
            if (second >= 1)
            {
                second -= 1;
                seconds--;
            }
        }
        if (seconds > 0)
            return false;
        seconds = 0;
        return true;
    }
}
