using System.Globalization;

namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>The contracts: what the player has signed, and what they change in the whole game. Whatever changes is felt at once.</summary>
[GameModel]
public sealed class ContractModel : GameModel
{
    private PlayerModel playerModel = null!;

    /// <summary>All contracts in the order of their table.</summary>
    public Dictionary<int, ContractConfig> ContractConfigDic { get; private set; } = [];

    private List<JurisdictionItem> Signed => playerModel.serverRoleLoginAck?.skilllists ?? [];

    public override void OnInit()
    {
        base.OnInit();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        ContractConfigDic = HotFixMode.DataTable.LoadRowsById<ContractConfig>();
        Destinations.RegisterPanels(JumpTarget.ContractMagicView, JumpTarget.ContractDiamondView, JumpTarget.ContractShopView);
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_SkillLevelAck>(MessageID.MSG_SKILL_LEVEL_ACK, RecvContractUpgrad);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        TakeOver();
    }

    /// <summary>A contract may have been signed whose answer the broken line has swallowed.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        TakeOver();
        SetSummonInterval();
        SendViewEvent(UINotifyEventArg.UINotifyEvent.ContractUpgrad);
    }

    /// <summary>Adds the contracts of a place where they are offered to the list, in the order of their table.</summary>
    public void GetContractConfigList(int classes, ref List<ContractConfig>? list) =>
        (list ??= []).AddRange(ContractConfigDic.Values.Where(contract => contract.classes == classes));

    public List<ContractConfig> GetSameKindConfigList(int kind) => [.. ContractConfigDic.Values.Where(contract => contract.kind == kind)];

    /// <summary>The level that the player has of a contract; 0 before it is signed.</summary>
    public int GetLevel(int contract) => (int)(Signed.Find(signed => signed.skillid == contract)?.level ?? 0);

    public string GetName(ContractConfig contract) => EXTool.Format(contract.name, [.. EXTool.GetCallText(contract.name_call)]);

    /// <summary>What the player has to reach before he may sign it; null when nothing is missing.</summary>
    public string? FindMissing(ContractConfig contract)
    {
        if (playerModel.playerLevel < contract.level)
            return EXTool.Format("Contract_NeedsLevel", contract.level);
        if (HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel < contract.best_stage)
            return EXTool.Format("Contract_NeedsStage", contract.best_stage);
        return IsKnown(contract) ? null : EXTool.Format("Contract_NeedsOther", GetName(ContractConfigDic[contract.front_jur]), contract.front_level);
    }

    /// <summary>The contract that this one builds on, if any, has been signed often enough.</summary>
    public bool IsKnown(ContractConfig contract) => !ContractConfigDic.ContainsKey(contract.front_jur) || GetLevel(contract.front_jur) >= contract.front_level;

    public int GetCurrentRevenueValue(ContractConfig contract, int level) => ContractFormulas.GetValue(contract, level);

    public int GetCurrentConsumeValue(ContractConfig contract, int level) => ContractFormulas.GetPrice(contract, level);

    /// <summary>The default parameter of this number with all that the player has signed.</summary>
    public int GetFinalRevenueValue(int kind) =>
        ContractFormulas.GetNumber(kind, playerModel.defaultParam[kind], ContractConfigDic.Values, GetLevel);

    /// <summary>A number as players read it.</summary>
    public string GetValueWithUnitByKind(int value, int kind) => kind switch
    {
        // Steps of a quarter of a percent can be bought, so they have to be seen.
        (>= 12 and <= 15) or (>= 21 and <= 25) => GetHundredths(value) + "%",
        GameParameter.BoardPlaces or GameParameter.SummonEnergy or 7 => value.ToString(CultureInfo.InvariantCulture) + HotFixMode.Localization.Get("Contract_Item_Unit_Ge"),
        GameParameter.SummonInterval => GetHundredths(value) + HotFixMode.Localization.Get("Contract_Item_Unit_Miao"),
        _ => value.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>
    /// Asks for the next level. The caller has seen to it that the contract is open and can be paid. Nothing can be pressed until the
    /// answer: a second press would pay for one more level.
    /// </summary>
    public void SendContractUpgrad(int skillid) =>
        HotFixMode.Network.SendCovered(MessageID.MSG_SKILL_LEVEL_REQ, new Msg_SkillLevelReq { skillid = (uint)skillid });

    /// <summary>Tells the main screen how fast battles run now.</summary>
    public void SendBattleSpeed() => SendViewEvent(UINotifyEventArg.UINotifyEvent.UpDateBattleSpeed);

    private static string GetHundredths(int value) => (value / 100m).ToString("0.##", CultureInfo.InvariantCulture);

    private void RecvContractUpgrad(Msg_SkillLevelAck answer)
    {
        if (Signed.Find(contract => contract.skillid == answer.skillid) is { } known)
            known.level = (uint)answer.level;
        else
            Signed.Add(new JurisdictionItem { skillid = answer.skillid, level = (uint)answer.level });
        ViewNews.ContractUpgrad.Raise(this, answer);
        TakeEffect((int)answer.skillid, answer.level);
    }

    private void TakeEffect(int contract, int level)
    {
        switch (ContractConfigDic.GetValueOrDefault(contract)?.kind)
        {
            case GameParameter.BoardPlaces or GameParameter.SummonEnergy:
                HotFixMode.GameModel.GetModel<CompoundModel>().SendHeroMaxSize();
                break;
            case GameParameter.SummonInterval:
                SetSummonInterval();
                break;
            case GameParameter.BattleSpeed:
                SetBattleSpeed();
                break;
            default:
                HandleContractAdd(contract, level);
                break;
        }
    }

    /// <summary>Gives the game all numbers that contracts change, except those that the server tells by itself.</summary>
    private void TakeOver()
    {
        foreach (var contract in Signed)
            HandleContractAdd((int)contract.skillid, (int)contract.level);
        SetBattleSpeed();
    }

    private void SetSummonInterval() =>
        HotFixMode.GameModel.GetModel<CompoundModel>().SetTime(GetFinalRevenueValue(GameParameter.SummonInterval) / 100f);

    private void SetBattleSpeed()
    {
        GlobalVariable.timeScale = GetFinalRevenueValue(GameParameter.BattleSpeed) / 100f;
        SendBattleSpeed();
    }

    /// <summary>Writes a contract's part of what drops and rebirths pay. Each kind has one contract.</summary>
    private void HandleContractAdd(int id, int level)
    {
        if (ContractConfigDic.GetValueOrDefault(id) is not { kind: GameParameter.MoreGold or GameParameter.MoreSouls or GameParameter.MoreRebirthSouls } contract)
            return;
        int part = playerModel.defaultParam[contract.kind] + GetCurrentRevenueValue(contract, level);
        switch (contract.kind)
        {
            case GameParameter.MoreGold:
                GlobalVariable.goldDropStoreReward = part;
                break;
            case GameParameter.MoreSouls:
                GlobalVariable.soulDropShopReward = part;
                break;
            default:
                GlobalVariable.rebirthShopSoulReward = part;
                break;
        }
    }
}
