namespace HotFix.Kestrav;

/// <summary>
/// The roster: everybody whom the merge board owns, devils and merge units, with what they are worth. The board tells it who comes and
/// goes. The other parts of this class send what the player does with devils, take the answers and raise devils automatically.
/// </summary>
[GameModel]
public sealed partial class DevilModel : GameModel, IUpdate
{
    private CharacterModel characterModel = null!;
    private PlayerModel playerModel = null!;
    private CompoundModel compoundModel = null!;
    private SkillModel skillModel = null!;

    /// <summary>In the order of arrival.</summary>
    public List<DevilData> devilList = [];

    /// <summary>What devils leave when they are taken apart.</summary>
    public List<DevilDecomConfig> devilDecomConfigList = [];

    public Dictionary<int, CardCostConfig> cardCostConfigDic = [];

    public override void OnInit()
    {
        base.OnInit();
        var models = HotFixMode.GameModel;
        characterModel = models.GetModel<CharacterModel>();
        playerModel = models.GetModel<PlayerModel>();
        compoundModel = models.GetModel<CompoundModel>();
        skillModel = models.GetModel<SkillModel>();
        cardCostConfigDic = HotFixMode.DataTable.LoadRowsById<CardCostConfig>();
        devilDecomConfigList = [.. HotFixMode.DataTable.LoadRows<DevilDecomConfig>()];
        Destinations.Register<DevilDetailBaseView>(JumpFunction.JumpTarget.DevilDetailBaseView);
        Destinations.Register<DevilAwakeView>(JumpFunction.JumpTarget.DevilAwakeView);
        Destinations.Register<DevilAwakeView>(JumpFunction.JumpTarget.DevilFinalAwakeView);
        Destinations.Register<DevilSkillUpgradView>(JumpFunction.JumpTarget.DevilSkillUpgradView);
        Destinations.Register<DevilHetiView>(JumpFunction.JumpTarget.DevilHetiView);
        Destinations.RegisterPanels(JumpFunction.JumpTarget.DevilDecomView, JumpFunction.JumpTarget.DevilGrowthView, JumpFunction.JumpTarget.DevilSoulUpgradeView);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        BeginAutoUpgrade();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        devilList.Clear();
        spentGuids = null;
        GlobalVariable.isAutoUpgradeDevil = false;
    }

    public override void OnReborn()
    {
        base.OnReborn();
        ResetAllDevilGoldLv();
    }

    /// <summary>Whether it arrived is told by the roster, which is asked for anew.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        spentGuids = null;
    }

    /// <summary>Adds a unit with its talents, unless it is there already.</summary>
    public void AddDevil(HeroItem item)
    {
        if (GetDevil(item.guid) is not null)
            return;
        var devil = new DevilData { item = item };
        devil.Init();
        devilList.Add(devil);
        InitzoariumAttributes(item, devil);
    }

    public void RemoveDevil(HeroItem item)
    {
        if (GetDevil(item.guid) is { } devil)
            devilList.Remove(devil);
    }

    public DevilData? GetDevil(ulong guid)
    {
        foreach (var devil in devilList)
            if (devil.guid == guid)
                return devil;
        return null;
    }

    /// <summary>Gives a devil the talents that its evolution has brought. Called again when it evolves.</summary>
    public void InitzoariumAttributes(HeroItem item, DevilData devilData)
    {
        devilData.ClearZoariumAttributes();
        if (item.evolv > 2)
            AddTalent(devilData, 3);
        if (item.evolv > 0)
            AddTalent(devilData, 1);
    }

    public void ResetAllDevilGoldLv() => devilList.ForEach(static devil => devil.Reborn());

    /// <summary>The price of more gold levels (1) or soul levels (2).</summary>
    public double GetGrowthCost(int currentLv, int improveLv, int type) => GrowthFormulas.Cost(currentLv, improveLv, type, playerModel.defaultParam);

    /// <summary>The rule by which devils are used up.</summary>
    public CardCostConfig? GetCardCostData(int id) => cardCostConfigDic.GetValueOrDefault(id);

    /// <summary>
    /// Fills the list with the devils that another may use up by a rule: the weakest first, and last those who fit but are locked or in
    /// battle. Without a rule or devil the list stays as it is.
    /// </summary>
    public void GetDevilListByCostHero(CardCostConfig? config, DevilData? data, ref List<DevilData>? list)
    {
        if (config is null || data is null)
            return;
        var fitting = devilList.Where(other => other != data && other.isFinialDevil && MaterialRules.Fits(config, other.item, other.config, data.config))
            .ToLookup(static other => other.item.islock != 1 && !other.IsBattle());
        list ??= [];
        list.Clear();
        list.AddRange(fitting[true].OrderBy(static other => other.quality).ThenBy(static other => other.awakeLv)
            .ThenBy(static other => other.soulLv).ThenBy(static other => other.goldLv).ThenBy(static other => other.fightvalue));
        list.AddRange(fitting[false]);
    }

    /// <summary>
    /// How many devils lie ready for the next awakening of the best one of a kind, and how many it takes. Null when there is none of
    /// his kind, or nothing left to wake up for.
    /// </summary>
    public (int Ready, int Needed)? CountForAwakening(CharacterConfig kind)
    {
        var best = devilList.Where(devil => devil.isFinialDevil && devil.config.initial_id == kind.initial_id)
            .OrderByDescending(static devil => devil.item.evolv).ThenByDescending(static devil => devil.awakeLv).FirstOrDefault();
        if (best is null || GetCardCostData(characterModel.GetAwakeConfig(best.item.evolv, best.awakeLv)?.card_cost ?? 0) is not { hero_number: > 0 } rule)
            return null;
        List<DevilData>? fitting = [];
        GetDevilListByCostHero(rule, best, ref fitting);
        return (Math.Min(rule.hero_number, fitting!.Count(static devil => devil.item.islock != 1 && !devil.IsBattle())), rule.hero_number);
    }

    /// <summary>Fills the list with the devils that can take over another's awakening.</summary>
    public void GetInheritTagetList(DevilData? data, ref List<DevilData>? list)
    {
        if (data is null)
            return;
        list ??= [];
        list.Clear();
        list.AddRange(devilList.Where(other => other != data && other is { isFinialDevil: true, item.islock: not 1 }
            && other.advanced <= data.advanced && other.awakeLv < data.awakeLv));
    }

    private void AddTalent(DevilData devil, int evolution)
    {
        if (skillModel.devilFitList.Find(row => row.heroid == devil.config.initial_id && row.evolv == evolution) is { } talent)
            devil.SetZoariumAttributes(talent.type, talent.value);
    }
}
