namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>The player's artifacts: which are worn, what they add to each battle position and to what is earned, and what work on them costs.</summary>
[GameModel]
public sealed partial class ArtifactModel : GameModel
{
    private const int Gold = (int)CharacterAttributeEnum.GoldAdditionReward;
    private const int Souls = Gold + 1;
    private const int RebirthSouls = Gold + 2;

    private PlayerModel playerModel = null!;
    private IReadOnlyList<ArtifactIntensifyExpendConfig> artifactIntensifyExpendList = [];

    /// <summary>The kinds of artifacts.</summary>
    public Dictionary<int, ArtifactConfig> artifactDic = [];

    public Dictionary<int, ArtifactEnchantConfig> artifactEnchantDic = [];

    /// <summary>The steps of strengthening by their level.</summary>
    public Dictionary<int, ArtifactIntensifyConfig> artifactIntensifyDic = [];

    public Dictionary<int, ArtifactSuitConfig> artifactSuitDic = [];

    /// <summary>All artifacts by battle position, the best first. The three other lists keep this order.</summary>
    public List<ArtifactData> artifactList = [];

    /// <summary>The artifacts that devils wear.</summary>
    public List<ArtifactData> equipList = [];

    /// <summary>Those in store.</summary>
    public List<ArtifactData> saveList = [];

    /// <summary>The broken ones.</summary>
    public List<ArtifactData> recycleList = [];

    /// <summary>What the artifacts on each battle position add to each attribute; position 0 acts on all.</summary>
    public Dictionary<int, double[]> artifactAttrPosDic = [];

    /// <summary>How many can be worn at once.</summary>
    public int artifactPosMaxNumber => playerModel.defaultParam[GameParameter.WornArtifacts] + (playerModel.serverRoleLoginAck?.equipbuytimes ?? 0);

    public int artifactPosCurNumber => equipList.Count;

    internal ArtifactValues Values { get; private set; } = null!;

    internal IEnumerable<int> WornKinds => equipList.Select(static artifact => artifact.EquipID);

    private ArtifactFormulas Prices => new(artifactIntensifyExpendList, playerModel.defaultParam);

    public override void OnInit()
    {
        base.OnInit();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        var tables = HotFixMode.DataTable;
        artifactDic = tables.LoadRowsById<ArtifactConfig>();
        artifactEnchantDic = tables.LoadRowsById<ArtifactEnchantConfig>();
        artifactIntensifyDic = tables.LoadRowsBy<ArtifactIntensifyConfig>(static step => step.level);
        artifactIntensifyExpendList = tables.LoadRows<ArtifactIntensifyExpendConfig>();
        artifactSuitDic = tables.LoadRowsById<ArtifactSuitConfig>();
        Values = new ArtifactValues(artifactIntensifyDic.GetValueOrDefault, artifactEnchantDic.GetValueOrDefault, artifactSuitDic.GetValueOrDefault);
        Destinations.RegisterPanels(JumpTarget.ArtifactEquipDepotView, JumpTarget.ArtifactSaveDepotView, JumpTarget.ArtifactRecycleDepotView);
        Destinations.Register<ArtifactWashView>(JumpTarget.ArtifactWashView);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        Take(playerModel.serverRoleLoginAck?.EquipLists ?? []);
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        IsWorking = false;
        Take([]);
        artifactAttrPosDic.Clear();
    }

    /// <summary>Answers that the broken line has swallowed may have changed anything.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        IsWorking = false;
        if (answer.TellsRole)
            Take(answer.EquipLists);
        SendViewEvent(UINotifyEvent.UpdataFightValue);
        SendViewEvent(UINotifyEvent.ArtifactNotify);
    }

    /// <summary>What artifacts add to an attribute of whoever stands on a battle position; 0 stands for none of them.</summary>
    public double GetArtifactAttribute(CharacterAttributeEnum type, int pos)
    {
        if (type is < 0 or >= CharacterAttributeEnum.Count || pos is < 0 or > BattlePlacesConfig.Count)
            return 0;
        double own = artifactAttrPosDic.GetValueOrDefault(pos)?[(int)type] ?? 0;
        bool isShared = pos != 0 && type < CharacterAttributeEnum.GoldAdditionReward;
        return isShared ? own + (artifactAttrPosDic.GetValueOrDefault(0)?[(int)type] ?? 0) : own;
    }

    /// <summary>The main attribute that an artifact has at a strengthening level.</summary>
    public double GetFinalValue(ArtifactData? data, int strenLv) => data is null ? 0 : Values.GetMain(data.config, strenLv);

    /// <param name="type">0 for diamonds, else artifact anima.</param>
    public double ArtifactRepairCost(ArtifactData artiData, int type) =>
        type == 0 ? Prices.RepairInDiamonds(artiData.strenLv) : Prices.RepairInAnima(artiData.config, artiData.strenLv);

    /// <param name="type">0 for magina, else strengthening stones.</param>
    public double ArtifactStrenCost(ArtifactData artiData, int type) =>
        type == 0 ? Prices.StrengthenInMagina(artiData.config, artiData.strenLv) : Prices.StrengthenInStones(artiData.config, artiData.strenLv);

    /// <param name="lockNum">How many enchantments stay as they are.</param>
    /// <param name="type">1 for magina, else diamonds. The request counts the other way round.</param>
    public double ArtifactWashCost(ArtifactData data, int lockNum, int type) =>
        type == 1 ? Prices.WashInMagina(data.config, lockNum) : Prices.WashInDiamonds(data.config, lockNum);

    /// <summary>
    /// What wearing an artifact means now: 0 it can be put on, 1 it takes another's place, 2 there is no place left, 3 a piece of the
    /// same suit is in its place.
    /// </summary>
    public int HandleArtifactUse(ArtifactData data)
    {
        var worn = equipList.Find(other => other.installID == data.installID);
        if (worn is null)
            return artifactPosCurNumber < artifactPosMaxNumber ? 0 : 2;
        return worn.config.suit != 0 && worn.config.suit == data.config.suit ? 3 : 1;
    }

    /// <summary>Puts an artifact on, asks first when it would take another's place, or says why it can't be worn.</summary>
    public void Wear(ArtifactData data)
    {
        switch (HandleArtifactUse(data))
        {
            case 0:
                SendArtifactUse(new Msg_EquipUseReq { guid = data.Guid });
                GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_EQUIP_ARTIFACT);
                break;
            case 1:
                HotFixMode.UI.Open<ArtifactCompareView>(data);
                break;
            case 2:
                EXTool.TextTips("Artifact_Desc17");
                break;
            default:
                EXTool.TextTips("Artifact_Desc36");
                break;
        }
    }

    /// <summary>How many different pieces of a suit are worn.</summary>
    public int GetSuitExistSingleEquipNum(int suitid) => Values.CountPieces(suitid, WornKinds);

    internal List<ArtifactLine> GetLines(ArtifactData data)
    {
        var lines = new List<ArtifactLine>();
        var item = data.item;
        for (int i = 0; i < Math.Min(item.randattrids.Length, item.randattrvalues.Length); i++)
        {
            if (artifactEnchantDic.GetValueOrDefault(item.randattrids[i]) is not { } kind)
                continue;
            int value = item.randattrvalues[i];
            string text = EXTool.Format(kind.description, "+" + EXTool.GetTypeExplainValueStr(kind.property, value));
            lines.Add(new ArtifactLine(i, HotFixMode.Localization.Get(kind.name), text, value >= Prices.GetStarValue(kind, data.config.grade)));
        }
        return lines;
    }

    /// <summary>An artifact of a kind as it is found, to be shown only.</summary>
    public ArtifactData MakeNew(int kind) => Make(new EquipItem { EquipID = kind });

    /// <summary>Takes over what the server lists. An artifact that is known stays the same object, since a window may show it.</summary>
    private void Take(List<EquipItem> items)
    {
        var known = artifactList.ToDictionary(static artifact => artifact.Guid);
        artifactList = [.. items.Select(item => Renew(known, item)).Distinct()];
        HandleListData();
    }

    private ArtifactData Renew(Dictionary<ulong, ArtifactData> known, EquipItem item)
    {
        if (!known.TryGetValue(item.Guid, out var artifact))
            return known[item.Guid] = Make(item);
        artifact.item = item;
        return artifact;
    }

    private ArtifactData Make(EquipItem item)
    {
        var artifact = new ArtifactData();
        artifact.Init(item, this);
        return artifact;
    }

    /// <summary>Sorts the artifacts into their lists and reckons anew what they add. True when that has changed for somebody who fights.</summary>
    private bool HandleListData()
    {
        artifactList = [.. artifactList.OrderBy(static artifact => artifact.config.position).ThenByDescending(static artifact => artifact.config.quality)];
        equipList = artifactList.FindAll(static artifact => artifact.item.IsUsing == 1);
        saveList = artifactList.FindAll(static artifact => artifact.item is { IsUsing: 0, IsBroken: 0 });
        recycleList = artifactList.FindAll(static artifact => artifact.item.IsBroken == 1);

        // A suit reaches over several positions, so all of them may have changed.
        bool isChanged = false;
        for (int position = 0; position <= BattlePlacesConfig.Count; position++)
        {
            double[] sum = SumUp(equipList.FindAll(artifact => artifact.config.position == position));
            isChanged |= !sum.AsSpan().SequenceEqual(artifactAttrPosDic.GetValueOrDefault(position));
            artifactAttrPosDic[position] = sum;
        }
        if (isChanged)
            HotFixMode.GameModel.GetModel<DevilModel>().devilList.ForEach(static devil => devil.MarkStrength());
        WriteRewards();
        return isChanged;
    }

    private double[] SumUp(List<ArtifactData> artifacts)
    {
        double[] sum = ArtifactValues.NewSum();
        foreach (var artifact in artifacts)
        {
            Values.AddMain(artifact.config, artifact.strenLv, sum);
            Values.AddEnchantments(artifact.item, sum);
        }
        AddSuits(artifacts, sum);
        return sum;
    }

    private void AddSuits(List<ArtifactData> artifacts, double[] sum)
    {
        foreach (int suit in artifacts.Select(static artifact => artifact.config.suit).Where(static suit => suit != 0).Distinct())
            Values.AddSuit(suit, WornKinds, sum);
    }

    /// <summary>Writes what worn artifacts add to gold, souls and rebirths, whatever their position.</summary>
    private void WriteRewards()
    {
        var (main, others) = (ArtifactValues.NewSum(), ArtifactValues.NewSum());
        foreach (var artifact in equipList)
        {
            Values.AddMain(artifact.config, artifact.strenLv, main);
            Values.AddEnchantments(artifact.item, others);
        }
        AddSuits(equipList, others);
        GlobalVariable.goldDropArtifactReward = (int)(main[Gold] + others[Gold]);
        GlobalVariable.soulDropArtifactReward = (int)main[Souls];
        GlobalVariable.soulDropSubArtifactReward = (int)others[Souls];
        GlobalVariable.rebirthArtifactSoulReward = (int)others[RebirthSouls];
    }
}
