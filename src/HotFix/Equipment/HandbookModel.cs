namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The book of every devil and artifact that the player has ever owned. Devils are counted by their fighting kind (1 to 4), artifacts
/// all together (0). The counts reach milestones, each of which pays once; one of the devils then strengthens everybody in battle.
/// </summary>
[GameModel]
public sealed class HandbookModel : GameModel
{
    /// <summary>What stands in the place of a fighting kind where artifacts are meant.</summary>
    public const int Artifacts = 0;

    /// <summary>The client's flag of the book: 0 until the first devil is merged. Before, nobody sees it.</summary>
    public const int Flag = 200;

    /// <summary>The kind of devils among characters, and that of their milestones.</summary>
    private const int DevilKind = 1;

    /// <summary>The badge of each kind's reward; the badges above follow it.</summary>
    private static readonly string[] Badges =
    [
        RedPointConst.HandbookArtifactViewRed, RedPointConst.HandbookDevilViewReward1Point, RedPointConst.HandbookDevilViewReward2Point,
        RedPointConst.HandbookDevilViewReward3Point, RedPointConst.HandbookDevilViewReward4Point,
    ];

    private ArtifactModel artifactModel = null!;
    private CharacterModel characterModel = null!;
    private PlayerModel playerModel = null!;

    /// <summary>Devils who came since the login and weren't presented yet.</summary>
    private readonly HashSet<int> newcomers = [];

    private ILookup<int, CharacterConfig> allDevils = Array.Empty<CharacterConfig>().ToLookup(static row => row.type);

    /// <summary>The milestone whose reward is on its way; 0 for none. A second click must not ask again.</summary>
    private uint claimed;

    /// <summary>The milestones by the number under which the server knows them, in the order of their table.</summary>
    public Dictionary<int, HandbookConfig> hbConfigIdenDic { get; private set; } = [];

    /// <summary>The artifacts' groups by battle position.</summary>
    public ILookup<int, HandbookEquipConfig> artiDic { get; private set; } = Array.Empty<HandbookEquipConfig>().ToLookup(static row => row.position);

    /// <summary>The devils that were ever owned.</summary>
    public List<int> heroids { get; } = [];

    /// <summary>The artifacts that were ever owned, as <see cref="ArtifactConfig.install_id"/>: all colours of one count once.</summary>
    public List<int> shenqi { get; } = [];

    /// <summary>The milestones that were claimed, in that order.</summary>
    public List<int> reward { get; } = [];

    /// <summary>The milestones that were reached, claimed or not.</summary>
    public List<int> identfs { get; } = [];

    /// <summary>The devils that the player hasn't looked at yet.</summary>
    public HashSet<int> newDevilGetList { get; } = [];

    /// <summary>The artifacts that the player hasn't looked at yet, as in <see cref="shenqi"/>.</summary>
    public HashSet<int> newArtifactGetList { get; } = [];

    /// <summary>The artifacts' part of the book opens when their function was presented.</summary>
    public bool IsArtifactPartOpen => GameMode.Instance.UnlockAllFunctions || playerModel.clientDataDic.GetValueOrDefault(GameFunction.Artifacts) != 0;

    public override void OnInit()
    {
        base.OnInit();
        artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
        characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        hbConfigIdenDic = HotFixMode.DataTable.LoadRowsBy<HandbookConfig>(static row => row.identification);
        artiDic = HotFixMode.DataTable.LoadRows<HandbookEquipConfig>().ToLookup(static row => row.position);
        allDevils = characterModel.characterDic.Values.Where(static row => row.IsDevil)
            .OrderByDescending(static row => row.quality).ThenByDescending(static row => row.ID).ToLookup(static row => row.type);
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Notice<Msg_CollectListAck>(MessageID.MSG_COLLECT_LIST_ACK, RecieveCollectList);
        NetworkManager.Answer<Msg_CollectRewardAck>(MessageID.MSG_COLLECT_REWARD_ACK, RecieveCollectReward, _ => claimed = 0);
        NetworkManager.Answer<Msg_CollectActiveAck>(MessageID.MSG_COLLECT_ACTIVE_ACK, RecieveCollectActive);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        Forget();
        SendCollectList();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        Forget();
    }

    /// <summary>The broken line may have swallowed a claim or news of a devil.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        SendCollectList();
    }

    /// <summary>Every devil of a fighting kind that there is, the rarest first.</summary>
    public IEnumerable<CharacterConfig> GetAllDevils(int type) => allDevils[type];

    /// <summary>How much of a kind was collected.</summary>
    public int Count(int type) =>
        type == Artifacts ? shenqi.Count : heroids.Count(id => characterModel.GetCharcterConfig(id)?.type == type);

    /// <summary>How much of a kind there is.</summary>
    public int CountAll(int type) => type == Artifacts ? artiDic.Sum(static groups => CountArtifacts(groups)) : allDevils[type].Count();

    /// <summary>How many artifacts a position's groups hold.</summary>
    public static int CountArtifacts(IEnumerable<HandbookEquipConfig> groups) => groups.Sum(static group => group.equip.Count);

    /// <summary>A kind's milestones in their order, without those that ask for more than there is.</summary>
    public List<HandbookConfig> GetListByType(int type)
    {
        int all = CountAll(type);
        return [.. hbConfigIdenDic.Values.Where(row => row.type == type && row.condition <= all)];
    }

    /// <summary>The last claimed milestone of a kind, which is in effect; null before the first.</summary>
    public HandbookConfig? GetNow(int type) => GetListByType(type).FindLast(IsClaimed);

    /// <summary>The place of that milestone among its kind's; 0 before the first.</summary>
    public int GetLevel(int type) => GetListByType(type).FindLastIndex(IsClaimed) + 1;

    /// <summary>The milestone that a kind offers next: the first that wasn't claimed, and at the end the last one.</summary>
    public HandbookConfig? GetNext(int type)
    {
        var offered = GetListByType(type);
        return offered.Find(row => !IsClaimed(row)) ?? offered.LastOrDefault();
    }

    /// <summary>Whether the milestone was reached and still has its reward.</summary>
    public bool IsClaimable(HandbookConfig row) => identfs.Contains(row.identification) && !IsClaimed(row);

    /// <summary>Claims a milestone; <see cref="UINotifyEvent.HandbookReward"/> tells of its reward.</summary>
    /// <param name="kind">1 for devils, 2 for artifacts.</param>
    public void SendCollectReward(uint identification, uint kind)
    {
        if (claimed != 0)
            return;
        claimed = identification;
        HotFixMode.Network.Send(MessageID.MSG_COLLECT_REWARD_REQ, new Msg_CollectRewardReq { identification = identification, kind = kind });
    }

    /// <summary>
    /// Gives what the claimed milestones add to everybody in battle. Of two with the same attribute the later one counts. Called
    /// again whenever somebody comes from the board.
    /// </summary>
    public void AddAttribtes()
    {
        var devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
        List<DevilData> placed = [.. HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros().Select(hero => devilModel.GetDevil(hero.guid)).OfType<DevilData>()];
        foreach (int milestone in reward)
            if (hbConfigIdenDic.GetValueOrDefault(milestone) is { kind: DevilKind } row)
                placed.ForEach(devil => devil.SetHandbookAttributes(row.activation_type, row.activation_value));
        SendViewEvent(UINotifyEvent.UpdataFightValue);
    }

    /// <summary>Lights the badge of a kind that has a reward to claim; with -1 those of all.</summary>
    public void UpdateHbRedPoint(int initType)
    {
        if (playerModel.clientDataDic.GetValueOrDefault(Flag) == 0)
            return;
        for (int type = 0; type < Badges.Length; type++)
        {
            if (initType != -1 && initType != type)
                continue;
            bool isLit = (type != Artifacts || IsArtifactPartOpen) && GetListByType(type).Exists(IsClaimable);
            HotFixMode.UI.RedPoint.SetInvoke(Badges[type], isLit ? 1 : 0);
        }
    }

    /// <summary>The player hasn't had such a devil before, and nobody has presented one to him yet.</summary>
    public bool IsNewcomer(int id) => !heroids.Contains(id) || newcomers.Contains(id);

    /// <summary>A devil was presented to the player.</summary>
    public void Present(int id) => newcomers.Remove(id);

    /// <summary>Takes in whoever has joined the player or changed his form.</summary>
    public void HandleNewHeroGet(IEnumerable<HeroItem> list)
    {
        newcomers.UnionWith(list.Select(static hero => hero.heroid).Where(id => !heroids.Contains(id)));
        foreach (var hero in list)
            if (AddDevil(hero.heroid) is { } row && Reach(row.type))
                UpdateHbRedPoint(row.type);
    }

    /// <summary>Takes in artifacts that the player has got.</summary>
    public void HandleNewArtifactGet(IEnumerable<EquipItem> list)
    {
        foreach (var item in list)
            AddArtifact(item.EquipID);
        if (Reach(Artifacts))
            UpdateHbRedPoint(Artifacts);
    }

    /// <summary>The player has looked at a devil, who is new no longer.</summary>
    public void SeeDevil(int id) => See(newDevilGetList, id, GetDevilKey(id));

    /// <summary>The player has looked at an artifact, which is new no longer.</summary>
    public void SeeArtifact(int installId) => See(newArtifactGetList, installId, GetArtifactKey(installId));

    private static string GetDevilKey(int id) => FormattableString.Invariant($"{GlobalVariable.roleId}HandbookDevils_{id}");

    private static string GetArtifactKey(int id) => FormattableString.Invariant($"{GlobalVariable.roleId}HandbookArtifact_{id}");

    private static void See(HashSet<int> news, int id, string key)
    {
        if (news.Remove(id))
            GameEngine.Current.Settings.SetInt(key, 1);
    }

    private static void SendCollectList() => HotFixMode.Network.Send(MessageID.MSG_COLLECT_LIST_REQ, new Msg_Request());

    private bool IsClaimed(HandbookConfig row) => reward.Contains(row.identification);

    private void Forget()
    {
        foreach (var list in (List<int>[])[heroids, shenqi, reward, identfs])
            list.Clear();
        newcomers.Clear();
        newDevilGetList.Clear();
        newArtifactGetList.Clear();
        claimed = 0;
    }

    private void RecieveCollectList(Msg_CollectListAck answer)
    {
        Forget();
        foreach (uint id in answer.heroids)
            AddDevil((int)id);
        foreach (uint id in answer.equipids)
            AddArtifact((int)id);
        reward.AddRange(Known(answer.identifications));
        identfs.AddRange(Known(answer.identification2s));
        for (int type = 0; type < Badges.Length; type++)
            Reach(type);
        AddAttribtes();
        UpdateHbRedPoint(-1);
        // After a broken line the album may be open.
        SendViewEvent(UINotifyEvent.HandbookReward);

        IEnumerable<int> Known(uint[] milestones) => milestones.Select(static id => (int)id).Where(hbConfigIdenDic.ContainsKey).Distinct();
    }

    /// <summary>The reward is here; what the milestone adds comes into effect with a request of its own.</summary>
    private void RecieveCollectReward(Msg_CollectRewardAck answer)
    {
        claimed = 0;
        if (!hbConfigIdenDic.TryGetValue((int)answer.identification, out var row))
            return;
        if (!reward.Contains(row.identification))
            reward.Add(row.identification);
        HotFixMode.Network.Send(MessageID.MSG_COLLECT_ACTIVE_REQ, new Msg_CollectActiveReq { identification = answer.identification, kind = (uint)row.kind });
        UpdateHbRedPoint(row.type);
        EXTool.PopRewardView(answer.rewards);
        SendViewEvent(UINotifyEvent.HandbookReward);
    }

    private void RecieveCollectActive(Msg_CollectActiveAck answer) => AddAttribtes();

    /// <summary>Notes a devil; null for somebody who is none.</summary>
    private CharacterConfig? AddDevil(int id)
    {
        if (characterModel.GetCharcterConfig(id) is not { IsDevil: true } row)
            return null;
        Add(heroids, id, newDevilGetList, GetDevilKey(id));
        return row;
    }

    private void AddArtifact(int id)
    {
        if (artifactModel.artifactDic.TryGetValue(id, out var row))
            Add(shenqi, row.install_id, newArtifactGetList, GetArtifactKey(row.install_id));
    }

    private static void Add(List<int> collected, int id, HashSet<int> news, string seenKey)
    {
        if (!collected.Contains(id))
            collected.Add(id);
        if (!GameEngine.Current.Settings.Has(seenKey))
            news.Add(id);
    }

    /// <summary>Notes the milestones that the collection has reached; false when there is no new one.</summary>
    private bool Reach(int type)
    {
        int count = Count(type);
        int before = identfs.Count;
        identfs.AddRange(GetListByType(type).Where(row => row.condition <= count && !identfs.Contains(row.identification)).Select(static row => row.identification).ToArray());
        return identfs.Count > before;
    }
}
