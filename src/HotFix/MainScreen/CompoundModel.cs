namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// Everybody whom the role owns, and who stands in battle: what summoning, merging and placing change. It also counts the summon
/// energy and the helpers that run for a time.
/// </summary>
[GameModel]
public sealed partial class CompoundModel : GameModel, IUpdate
{
    private DevilModel devilModel = null!;
    private PlayerModel player = null!;

    /// <summary>A role plays, so its times run.</summary>
    private bool isUpDate;

    public CompoundController compoundController = null!;
    public BattleAccelerate battleAccelerate = null!;

    /// <summary>Every owned unit and devil by its id. The devils' roster and <see cref="battleHero"/> hold the same records.</summary>
    public Dictionary<ulong, HeroItem> heroes = [];

    /// <summary>Those on the six battle positions.</summary>
    public Dictionary<ulong, HeroItem> battleHero = [];

    /// <summary>The battle positions that are open.</summary>
    public List<int> unlockPlaces = [];

    /// <summary>The rules and prices of the battle positions.</summary>
    public Dictionary<int, BattlePlacesConfig> placesDic = [];

    /// <summary>What each merged unit brings.</summary>
    public List<CompoundConfig> compoundList = [];

    /// <summary>The board may be used, and its energy fills up: its function is open, or the server has said so.</summary>
    public bool isUnlock { get => field || EXTool.FunctionUnlockState(GameFunction.MergeBoard) == FunctionUnlockEnum.Unlocked; set; }

    /// <summary>Whether the hand that shows how to cast a skill is done with; kept on the device.</summary>
    public int isRelease;

    /// <summary>The first novice task is done.</summary>
    public bool isOneTaskUnlock;

    /// <summary>How many merge units the board takes.</summary>
    public int heroMaxSize { get; set; }

    /// <summary>How many stand there, as the board last counted them.</summary>
    public int capCurNum { get; set; }

    private static string heroCompoundTime => GlobalVariable.roleId + "compoundTime";

    /// <summary>The stored setting of <see cref="isRelease"/>.</summary>
    public static string releaseSkill => GlobalVariable.roleId + "releaseSkill";

    public override void OnInit()
    {
        base.OnInit();
        compoundController = new CompoundController(this);
        battleAccelerate = new BattleAccelerate(this);
        devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
        player = HotFixMode.GameModel.GetModel<PlayerModel>();
        compoundList = [.. HotFixMode.DataTable.LoadRows<CompoundConfig>()];
        placesDic = HotFixMode.DataTable.LoadRowsById<BattlePlacesConfig>();
        HudComponents.Register();
        HotFixMode.Ads.RegisterClaim(GlobalVariable.GetFuncTimeAdsView_AdsCacheKey, type => SendFuncTime((uint)type));
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        ListenToMerging();
        ListenToPlaces();
        ListenToLists();
        ListenToFunctions();
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        // A login may come without a logout.
        Forget();
        isUpDate = true;
        isUnlock = false;
        foreach (var hero in player.serverRoleLoginAck?.herolists ?? [])
        {
            AddHeroToDic(hero);
            if (hero.pos != 0)
                battleHero[hero.guid] = heroes[hero.guid];
        }
        SendViewEvent(UINotifyEvent.BattleHeroDataInit);

        SetTime(HotFixMode.GameModel.GetModel<ContractModel>().GetFinalRevenueValue(GameParameter.SummonInterval) / 100f);
        compoundController.accelerSpeedEffectValue = player.defaultParam[GameParameter.FasterSummons] / 100f;
        if (player.serverRoleLoginAck is { } role)
            InitTimes(new ServerTimes(role.calltimes, role.lastcallrecover, role.funclists));
        isRelease = GameEngine.Current.Settings.GetInt(releaseSkill);
        SendHeroPlace();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        Forget();
        isUpDate = isUnlock = isHand = isOneTaskUnlock = false;
        heroMaxSize = capCurNum = compoundIndex = compoundController.compoundMax = 0;
        heroComAck = null;
        boxTime = 0;
        GlobalVariable.isAutoSkill = false;
        compoundController.remainingTime = compoundController.accelerateTime = battleAccelerate.battleAcceleTime = 0;
    }

    public void OnUpdate()
    {
        if (!isUpDate)
            return;
        compoundController.OnUpdate();
        battleAccelerate.OnUpdate();
        CountBoxTime();
    }

    public List<HeroItem> GetAllHeros() => [.. heroes.Values];

    public List<HeroItem> GetBattleHeros() => [.. battleHero.Values];

    public BattlePlacesConfig? GetBattlePlacesConfig(int id) => placesDic.GetValueOrDefault(id);

    /// <summary>Takes in a unit that the role doesn't have yet.</summary>
    public void AddHeroToDic(HeroItem hero)
    {
        if (heroes.TryAdd(hero.guid, hero))
            devilModel.AddDevil(hero);
    }

    /// <summary>Forgets an owned unit. Its battle position is not touched.</summary>
    public void RemoveHeroFromDic(ulong guid)
    {
        if (heroes.Remove(guid, out var hero))
            devilModel.RemoveDevil(hero);
    }

    private void Forget()
    {
        unlockPlaces.Clear();
        heroes.Clear();
        battleHero.Clear();
        devilModel.devilList.Clear();
        merges.Clear();
        placements.Clear();
        consumed.Clear();
    }
}
