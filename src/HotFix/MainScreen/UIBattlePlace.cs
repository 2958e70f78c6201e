using System.Globalization;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The six battle positions: who stands there, how he is, and how long his skill rests. Only the main screen lets devils be placed;
/// elsewhere one sees them and lets them cast.
/// </summary>
public sealed partial class UIBattlePlace(UIView parentView) : UIComponent(parentView), IUpdate
{
    private const int ByHand = 1;

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();

    /// <summary>The slots by their positions.</summary>
    public Dictionary<int, BattlePlaceData> bpDataDic { get; } = [];

    /// <summary>The own characters of the running battle by their units.</summary>
    public Dictionary<ulong, LocalHero> battleHeroes { get; } = [];

    /// <summary>Bars stand still between the end of a stage and the next one.</summary>
    public bool isStopRefreshHp { get; private set; }

    public bool IsInMainView => parentView is MainView;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (bpDataDic.Count == 0)
            MakePlaces();
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        foreach (var hero in HotFixMode.Character.GetCharactersListStandPoint(0).OfType<LocalHero>())
            if (hero.heroItem is { } item)
                battleHeroes[item.guid] = hero;
    }

    public override void OnExit()
    {
        base.OnExit();
        foreach (var place in bpDataDic.Values)
            place.OnExit();
        battleHeroes.Clear();
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
    }

    public override void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        base.OnDestroy();
        bpDataDic.Clear();
        battleHeroes.Clear();
    }

    public void OnUpdate()
    {
        foreach (var place in bpDataDic.Values)
            place.OnUpdate();
    }

    /// <summary>Raises what must lie above the host's own things.</summary>
    public void SetBattlePlaceCanvas(UIView? view)
    {
        if (view is null)
            return;
        foreach (var place in bpDataDic.Values)
            place.SetUnLockEffectCanvas(view.m_depth + 1);
        if (Find("CrossStageMask") is { } mask)
            mask.GetOrAddComponent<Canvas>().SortingOrder = view.m_depth + 2;
    }

    /// <summary>Lets a devil cast because the player says so.</summary>
    public void ReleaseSkill(ulong guid)
    {
        if (!DevilSkillCD(guid))
            return;
        skillModel.SendCastSkill(ByHand);
        if (!IsInMainView)
            return;
        Show("releaseSkillGuide", false);
        GameEngine.Current.Settings.SetInt(CompoundModel.releaseSkill, 1);
        compoundModel.isRelease = 1;
        GuideManager.SendTirggerEvent(GuideTriggerConst.RELEASE_SKILL);
    }

    /// <summary>Lets the devil's skill go off if it can, and tells whether it did.</summary>
    public bool DevilSkillCD(ulong guid) => battleHeroes.GetValueOrDefault(guid)?.TryTriggerNormalSkill() == true;

    public void InitBpdLock()
    {
        if (compoundModel.unlockPlaces.Count == 0)
        {
            compoundModel.SendHeroPlace();
            return;
        }
        foreach (var (position, place) in bpDataDic)
            place.InitLock(position);
    }

    /// <summary>Points at the first devil whose skill the player could let go, until he has done it once.</summary>
    public void ReleaseSkillGuide()
    {
        Show("releaseSkillGuide", false);
        if (!compoundModel.isOneTaskUnlock || compoundModel.isRelease == 1)
            return;
        var (position, _) = bpDataDic.OrderBy(static entry => entry.Key).FirstOrDefault(static entry => entry.Value.ReleaseSkillGuide());
        if (position == 0 || Find("releaseSkillGuide") is not { } hand)
            return;
        hand.Transform.LocalPosition = GetWidget(position).Transform.LocalPosition;
        hand.SetAsLastSibling();
        hand.SetActive(true);
    }

    internal SceneObject GetWidget(int position) => Find(position.ToString(CultureInfo.InvariantCulture))
        ?? throw new VarnokException($"There is no battle position {position}");

    internal void RaiseViewEvent(UINotifyEvent kind) => SendViewEvent(kind);

    private void MakePlaces()
    {
        var template = Find("go")!;
        for (int i = 1; i <= BattlePlacesConfig.Count; i++)
        {
            var place = new BattlePlaceData();
            place.OnInit(EXTool.Clone(template, FormattableString.Invariant($"go{i}"), show: false), GetWidget(i), this);
            bpDataDic[i] = place;
        }
        Show("UI_jiesuoshangzhenwei", false);
        Show("releaseSkillGuide", false);
        Show("CrossStageMask", false);
        InitBpdLock();
        InitBpdLocaHero();
    }

    /// <summary>Outside of the main screen the positions show who fights; there the board tells them.</summary>
    private void InitBpdLocaHero()
    {
        if (IsInMainView)
            return;
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: false);
        foreach (var hero in compoundModel.GetBattleHeros())
            bpDataDic.GetValueOrDefault(hero.pos)?.InitBattleHero(hero);
    }

    /// <summary>Darkens the positions between two stages, when nobody can be placed.</summary>
    private async Task ShowCrossStageMask(bool isVictory)
    {
        if (Find("CrossStageMask")?.GetComponent<Image>() is not { } mask)
            return;
        mask.Color = mask.Color.WithAlpha(0);
        mask.Owner.SetActive(true);
        if (await Wait(isVictory ? 500 : 800) && mask.Owner.ActiveSelf)
            _ = mask.FadeTo(0.75f, 0.8f);
    }

    private void LightUp()
    {
        if (Find("CrossStageMask")?.GetComponent<Image>() is { Owner.ActiveSelf: true } mask)
            mask.FadeTo(0, 1).OnFinished(() => mask.Owner.SetActive(false));
    }
}
