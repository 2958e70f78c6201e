using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Gifts on the board: the egg that a video opens, and devils that were granted.</summary>
internal sealed class BoardGifts : UIPart
{
    private const float GrantInterval = 0.2f;
    private const int Granted = 100;
    private const int HatchTime = 1100;

    /// <summary>The shade behind the first egg covers all other pieces of the screen.</summary>
    private const int EggOrder = 50;

    /// <summary>Granted units that wait for their figures, which come one after the other.</summary>
    private readonly List<HeroItem> adsHeroes = [];

    private readonly MergeBoard board;
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly SceneObject eggRoot;
    private readonly SceneObject egg;
    private readonly SceneObject eggMask;
    private readonly SceneObject eggEffect;
    private bool isEggComing;
    private float adsUpdateTimeStamp = GrantInterval;

    public BoardGifts(MergeBoard board)
    {
        this.board = board;
        sceneObject = board.sceneObject;
        (eggRoot, egg, eggMask, eggEffect) = (Find("eggRoot")!, Find("egg")!, Find("eggMask")!, Find("UI_devilegg")!);
        egg.SetActive(false);
        eggMask.SetActive(false);
        eggEffect.SetActive(false);
    }

    /// <summary>Keeps the shade above the screen.</summary>
    public void Sort() => eggMask.GetOrAddComponent<Canvas>().SortingOrder = board.Depth + EggOrder;

    /// <summary>Lets devils that were granted come to the board.</summary>
    public void Grant(IEnumerable<HeroItem> granted) => adsHeroes.AddRange(granted);

    /// <summary>Lets an egg appear, unless one lies there already.</summary>
    public async Task CloneEgg()
    {
        if (isEggComing || eggRoot.ChildCount > 1)
            return;
        isEggComing = true;
        eggMask.SetActive(compoundModel.isHand);
        var place = board.Landing + new Vector2(-50 - 100 * Random.Shared.NextSingle(), 200 * Random.Shared.NextSingle() - 100);
        var flash = board.PlayEffect(eggEffect, place - new Vector2(0, 40), 2).GetComponent<ParticleEffect>()!;
        // Without the shade it stays below the panels.
        if (eggMask.ActiveSelf)
            flash.SortingOrder = board.Depth + EggOrder + 1;
        await GameEngine.Current.Scheduler.Delay(HatchTime);
        isEggComing = false;
        if (!sceneObject.Exists())
            return;
        var laid = EXTool.Clone(egg, "devilEgg", show: false);
        laid.Transform.LocalPosition = new Vector3(place, 0);
        board.MakeRoom();
        UIEventListener.Get(laid, ClickSound).onClick = OnClickWatchAds;
        GuideManager.SendTirggerEvent(GuideTriggerConst.TRIGGER_DEVIL_EGG_ADV);
        compoundModel.isHand = false;
        eggMask.SetActive(false);
    }

    public void OnUpdate()
    {
        if (adsHeroes.Count == 0)
            return;
        adsUpdateTimeStamp += GameEngine.Current.Clock.DeltaTime;
        if (adsUpdateTimeStamp < GrantInterval)
            return;
        var next = adsHeroes[0];
        adsHeroes.RemoveAt(0);
        adsUpdateTimeStamp = 0;
        // It may have been taken apart or merged away since.
        if (compoundModel.heroes.ContainsKey(next.guid) && !board.heroes.ContainsKey(next.guid))
            board.SummonHreoFigure(next, Granted);
    }

    private static void OnClickWatchAds(SceneObject touched)
    {
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_MAINVIEW_ADV_BTN);
        HotFixMode.UI.Open<WatchAdsView>(touched);
    }
}
