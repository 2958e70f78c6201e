using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Gifts on the board: the egg that a video opens, and devils that were granted.</summary>
public sealed partial class MainView
{
    private const float GrantInterval = 0.2f;
    private const int Granted = 100;
    private const int HatchTime = 1100;

    /// <summary>The shade behind the first egg covers all other pieces of the screen.</summary>
    private const int EggOrder = 50;

    /// <summary>Granted units that wait for their figures, which come one after the other.</summary>
    private readonly List<HeroItem> adsHeroes = [];

    private SceneObject eggRoot = null!;
    private SceneObject egg = null!;
    private SceneObject eggMask = null!;
    private SceneObject eggEffect = null!;
    private bool isEggComing;
    private float adsUpdateTimeStamp = GrantInterval;

    private void FindEgg()
    {
        (eggRoot, egg, eggMask, eggEffect) = (Find("eggRoot")!, Find("egg")!, Find("eggMask")!, Find("UI_devilegg")!);
        egg.SetActive(false);
        eggMask.SetActive(false);
        eggEffect.SetActive(false);
    }

    /// <summary>Lets an egg appear, unless one lies there already.</summary>
    private async Task CloneEgg()
    {
        if (isEggComing || eggRoot.ChildCount > 1)
            return;
        isEggComing = true;
        eggMask.SetActive(compoundModel.isHand);
        var place = Area + new Vector2(-50 - 100 * Random.Shared.NextSingle(), 200 * Random.Shared.NextSingle() - 100);
        PlayEffect(eggEffect, effects, place - new Vector2(0, 40), 2).GetComponent<ParticleEffect>()!.SortingOrder = m_depth + EggOrder + 1;
        await GameEngine.Current.Scheduler.Delay(HatchTime);
        isEggComing = false;
        if (!sceneObject.Exists())
            return;
        var laid = EXTool.Clone(egg, "devilEgg", show: false);
        laid.Transform.LocalPosition = new Vector3(place, 0);
        UIEventListener.Get(laid, ClickSound).onClick = OnClickWatchAds;
        GuideManager.SendTirggerEvent(GuideTriggerConst.TRIGGER_DEVIL_EGG_ADV);
        compoundModel.isHand = false;
        eggMask.SetActive(false);
    }

    private static void OnClickWatchAds(SceneObject touched)
    {
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_MAINVIEW_ADV_BTN);
        HotFixMode.UI.Open<WatchAdsView>(touched);
    }

    private void AdsUpdate()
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
        if (compoundModel.heroes.ContainsKey(next.guid) && !heroes.ContainsKey(next.guid))
            SummonHreoFigure(next, Granted);
    }
}
