namespace HotFix.Kestrav;

using static CharacterAttributeEnum;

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
        double body = (2 * Weight(952) * ((Weight(953) * Get(Hp)) + Get(Defend))) + Get(Attack);

        double criticals = (float)(Get(Crit) + Get(CritResist)) / (double)One;
        double shares = (float)(Get(DamageAmplify) + Get(DamageReduction) + Get(IgnoreDef)) / (double)One;
        long extra = Get(CritHurt) + Get(MonsterDamageAmplify) + Get(BossDamageAmplify) + Get(SkillAdditionalDamage) + Get(AttackAdditionalDamage);
        double rates = (Weight(955) * shares) + (Weight(954) * criticals) + (Weight(956) * ((float)extra / (double)One))
            + (parameters[957] / 1000000.0 * Get(AttackInterval)) - (parameters[958] / 100.0);

        int levels = isServer ? soulLv : goldLv + soulLv;
        int squares = isServer ? soulLv * soulLv : (goldLv * goldLv) + (soulLv * soulLv);
        double ofLevels = (parameters[959] / 100.0) + (parameters[960] / 100.0 * ((parameters[961] / 1000000.0 * squares) + levels));
        double ofLimit = (parameters[962] / 1000000.0 * soulGrowthLevelLimit) + 1;
        return (long)(parameters[951] / 10000.0 * (body + (ofLimit * ofLevels * rates)));

        double Weight(int parameter) => parameters[parameter] / 10000.0;
        long Get(CharacterAttributeEnum slot) => GetFinialAttribute(slot, isServer);
    }
}
