namespace LocalServer.Player;

/// <summary>Who a role is and how far it has come.</summary>
public sealed class Profile : IRoleState
{
    /// <summary>Players have up to twice the strength that their best stage takes. Nobody has ten times that of a few stages further.</summary>
    private const int Doubtful = 10;
    private const int FewStages = 5;

    public static string Name => "profile";

    public int Level = 1;

    /// <summary>Experience within the level.</summary>
    public double Experience;

    /// <summary>The last level whose reward was taken.</summary>
    public int RewardedLevel;

    public int VipLevel;
    public uint Head;
    public int Language;

    /// <summary>How often the role has changed its name.</summary>
    public int Renamed;

    /// <summary>The stage that is fought now.</summary>
    public int Stage = 1;

    /// <summary>The best stage ever begun; 0 before the first.</summary>
    public int BestStage;

    /// <summary>Stages cleared in all lives.</summary>
    public int StagesCleared;

    public int Rebirths;

    /// <summary>As the client reckons it.</summary>
    public long BestFightValue;

    /// <summary>The hardest blow of any devil, in any life.</summary>
    public double BestAttack;

    /// <summary>The greatest strength, as far as somebody who came to that stage can have it.</summary>
    public long GetStrength() => Math.Min(BestFightValue, Doubtful * (long)Robots.StrengthAt(BestStage + FewStages));
}
