namespace HotFix.Kestrav;

using static CharacterAttributeEnum;
using static GameParameter;

/// <summary>
/// The combat power: one number for all attributes. A devil in battle is reckoned anew each time, since its artifacts go by its place;
/// any other only after something has changed.
/// </summary>
public sealed partial class DevilData
{
    /// <summary>Whether gold counted when the power was reckoned last.</summary>
    private bool isCacheWithGold;

    public long fightValueCache;
    public long fightServerCache;
    public bool fightChange = true;
    public bool fightServerChange = true;

    /// <summary>The power that the game shows and fights with.</summary>
    public long fightvalue
    {
        get
        {
            if (!fightChange && isCacheWithGold == IsGoldCounted && !IsBattle())
                return fightValueCache;
            (fightChange, isCacheWithGold) = (false, IsGoldCounted);
            return fightValueCache = GetPower(isServer: false);
        }
        set => fightValueCache = value;
    }

    /// <summary>The power that the server counts, without gold levels.</summary>
    public long fightServer
    {
        get
        {
            if (!fightServerChange && !IsBattle())
                return fightServerCache;
            fightServerChange = false;
            return fightServerCache = GetPower(isServer: true);
        }
        set => fightServerCache = value;
    }

    /// <summary>Says that something has changed which the power depends on.</summary>
    public void MarkStrength() => fightChange = fightServerChange = true;

    public long GetPower(bool isServer)
    {
        var parameters = Player.defaultParam;
        double body = (2 * Weight(PowerOfBody) * ((Weight(PowerOfHealth) * Get(Hp)) + Get(Defend))) + Get(Attack);

        double criticals = (float)(Get(Crit) + Get(CritResist)) / (double)One;
        double shares = (float)(Get(DamageAmplify) + Get(DamageReduction) + Get(IgnoreDef)) / (double)One;
        long extra = Get(CritHurt) + Get(MonsterDamageAmplify) + Get(BossDamageAmplify) + Get(SkillAdditionalDamage) + Get(AttackAdditionalDamage);
        double rates = (Weight(PowerOfShares) * shares) + (Weight(PowerOfCriticals) * criticals) + (Weight(PowerOfExtras) * ((float)extra / (double)One))
            + (parameters[PowerOfInterval] / 1000000.0 * Get(AttackInterval)) - (parameters[PowerOffset] / 100.0);

        int levels = isServer ? soulLv : goldLv + soulLv;
        int squares = isServer ? soulLv * soulLv : (goldLv * goldLv) + (soulLv * soulLv);
        double ofLevels = (parameters[PowerOfLevelsStart] / 100.0) + (parameters[PowerOfLevels] / 100.0 * ((parameters[PowerOfSquares] / 1000000.0 * squares) + levels));
        double ofLimit = (parameters[PowerOfLimit] / 1000000.0 * soulGrowthLevelLimit) + 1;
        return (long)(parameters[PowerScale] / 10000.0 * (body + (ofLimit * ofLevels * rates)));

        double Weight(int parameter) => parameters[parameter] / 10000.0;
        long Get(CharacterAttributeEnum slot) => GetFinialAttribute(slot, isServer);
    }
}
