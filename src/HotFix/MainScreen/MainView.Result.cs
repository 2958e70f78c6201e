/*
 * Presents a merged devil in a panel and then brings its figure to the board. DevilCompound sets
 * presented and newHero and starts DevilInformationShow, which fills the panel behind an opening
 * effect. A tap or the end of OpeningTime leads to Reveal, which lands the devil, lights the stars
 * and lets OfferWelcome show the buttons. Both buttons end in CloseResult. FindResult has to run
 * before all of this, since it fills the fields that the others use.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The show of a devil that was just merged: two hug, the light asks who it will be, and there he is.</summary>
public sealed partial class MainView
{
    private const int OpeningTime = 3400;
    private const int StarTime = 120;
    private const float SizeOfDevil = 3.5f;

    private SceneObject devilCompound = null!;
    private SceneObject heroComEffect = null!;
    private SceneObject heroModel = null!;
    private SceneObject devilInformation = null!;
    private SceneObject sureBtn = null!;
    private SceneObject checkBtn = null!;
    private Vector3 sureBtnPos;
    private DevilIntroduction introduction = null!;

    /// <summary>The big devil of the panel.</summary>
    private SceneObject? devilModelShown;

    private DevilData? devilData;

    /// <summary>The figure whose devil the panel shows; it comes to the board when the panel closes.</summary>
    private SceneObject? presented;

    private void FindResult()
    {
        (devilCompound, heroComEffect, heroModel) = (Find("devilCompound")!, Find("UI_herozhaohuan2")!, Find("heroModel")!);
        (devilInformation, sureBtn, checkBtn) = (Find("DevilInformation")!, Find("sureBtn")!, Find("checkBtn")!);
        introduction = new DevilIntroduction(devilCompound, devilInformation, InPanel("UI_xingjitexiao"));
        // Kept because OfferWelcome moves the button sideways and takes the other coordinates from
        // here.
        sureBtnPos = sureBtn.Transform.LocalPosition;
        foreach (var part in (SceneObject[])[devilCompound, heroComEffect, heroModel, devilInformation])
            part.SetActive(false);
    }

    private void SortResult()
    {
        // With m_depth 100 the panel lies at 190, its devil, text and buttons at 191, the opening
        // at 192 and the tips at 193. So the opening covers the devil but not the hint.
        // DevilInformationShow adds its 92 by itself; change the numbers together.
        int order = m_depth + 90;
        devilCompound.GetOrAddComponent<Canvas>().SortingOrder = order;
        foreach (string part in (string[])["devil", "text", "buttons"])
            if (InPanel(part) is { } child)
                child.GetOrAddComponent<Canvas>().SortingOrder = order + 1;
        // The opening lies between them.
        if (InPanel("tips") is { } hint)
            hint.GetOrAddComponent<Canvas>().SortingOrder = order + 3;
        if (InPanel("titleIcon")?.GetComponent<Image>() is { } title)
        {
            title.Sprite = LocalizationSprite.LoadSprite("gongxihuode") ?? title.Sprite;
            // The sprite depends on the language and may have another shape, so the image takes
            // its size anew.
            title.SetNativeSize();
        }
    }

    private SceneObject? InPanel(string key) => EXTool.GetReferceKey(devilCompound, key);

    private async Task DevilInformationShow(ulong devil, int rewardID, int rewardNum, CharacterConfig config)
    {
        bool isSkippable = !isFirst;
        var opening = heroComEffect.Clone(devilCompound);
        opening.Transform.LocalPosition = Vector3.Zero;
        opening.GetOrAddComponent<Canvas>().SortingOrder = m_depth + 92;
        opening.SetActive(true);
        devilCompound.SetActive(true);
        EXTool.TrySetActive(InPanel("tips"), isSkippable);
        HotFixMode.Audio.PlayUISound("mowanghecheng.wav");
        // The buttons stay away until the stars are lit, so neither can close the panel during the
        // opening.
        sureBtn.SetActive(false);
        checkBtn.SetActive(false);
        ShowPrize(rewardID, rewardNum);

        devilModelShown = EXTool.Clone(heroModel, config.path, show: false);
        devilModelShown.Transform.LocalScale = new Vector3(SizeOfDevil, SizeOfDevil, 1);
        EXTool.LoadSkeletonIcon(devilModelShown, config.path);
        // Kept for OnClickCheak, which opens no detail view when it is null.
        devilData = devilModel.GetDevil(devil);
        introduction.Show(config, devilData);

        if (isSkippable)
            UIEventListener.Get(devilCompound, ClickSound).onClick = _ => Reveal(opening).Forget();
        // This wait goes on even after a tap. Tapped at 1000, the opening is destroyed then, and
        // the call at 3400 finds it gone and returns. As the opening is handed over and not kept
        // in a field, a late call can't cut short the show of the next devil.
        await GameEngine.Current.Scheduler.Delay(OpeningTime);
        await Reveal(opening);
    }

    /// <summary>Ends the opening, which a tap may have done already, and lets the devil land among his stars.</summary>
    private async Task Reveal(SceneObject opening)
    {
        if (!opening.Exists())
            return;
        opening.DestroyNow();
        UIEventListener.Get(devilCompound, ClickSound).onClick = null;
        EXTool.TrySetActive(InPanel("tips"), false);
        devilInformation.SetActive(true);
        Land();
        // When LightStars answers false, no buttons are offered and isFirst keeps its value. Only
        // a show that gets past this point makes later ones skippable.
        if (!await introduction.LightStars(StarTime))
            return;
        OfferWelcome();
        isFirst = false;
    }

    private void Land()
    {
        if (!devilModelShown.Exists())
            return;
        DevilIntroduction.Land(devilModelShown, heroModel.Transform.LocalPosition.Y, SizeOfDevil);
        // Switched off first, since switching on what is already active would not start it again.
        EXTool.TrySetActive(InPanel("landing"), false);
        EXTool.TrySetActive(InPanel("landing"), true);
    }

    private void OfferWelcome()
    {
        bool canGrow = EXTool.FunctionUnlockState(GrowthFunction) == FunctionUnlockEnum.Unlocked;
        if (!canGrow)
            GuideManager.SendTirggerEvent(GuideTriggerConst.FIRST_COMPOUND_DEVIL);
        // With checkBtn at x -150 the button goes to 150, so the two lie on opposite sides. While
        // growth is locked it stands alone at x 0.
        sureBtn.Transform.LocalPosition = sureBtnPos with { X = canGrow ? MathF.Abs(checkBtn.Transform.LocalPosition.X) : 0 };
        checkBtn.SetActive(canGrow);
        sureBtn.SetActive(true);
    }

    private void ShowPrize(int rewardID, int rewardNum)
    {
        var reward = playerModel.GetTypeObjectConfigByID(rewardID);
        // Automatic merges come with rewardID 0, so this part stays hidden for them even if
        // rewardNum is above 0.
        EXTool.TrySetActive(InPanel("get"), rewardID != 0);
        if (rewardID == 0 || reward is null)
            return;
        var texts = HotFixMode.Localization;
        string start = texts.Language == Language.English ? "" : texts.Get("MainView_2");
        EXTool.SetText(devilCompound, "describe", $"{start}{texts.Get(reward.name)}!");
        EXTool.SetObjectIconTexture(InPanel("goodImage")?.GetComponent<Image>(), reward.icon).Forget();
        EXTool.SetText(devilCompound, "goodNum", FormattableString.Invariant($"+{rewardNum}"));
    }

    /// <summary>Welcomes the devil: he jumps onto the board.</summary>
    private void OnClickClose()
    {
        CloseResult(new Vector2(0, 30));
        playerModel.CountForRating();
    }

    /// <summary>Has a closer look at the devil.</summary>
    private void OnClickCheak()
    {
        CloseResult(new Vector2(0, 10));
        if (devilData is not null)
            HotFixMode.UI.Open<DevilDetailBaseView>(devilData);
        playerModel.CountForRating();
    }

    private void CloseResult(Vector2 below)
    {
        introduction.Clear();
        if (devilModelShown.Exists())
            devilModelShown.DestroyNow();
        devilInformation.SetActive(false);
        devilCompound.SetActive(false);
        // Frees the panel: until now DevilCompound has sent other devils that hatched on without a
        // show.
        presented = null;
        if (!newHero.Exists())
            return;
        // The burst is placed before the figure is shown, and a figure that is gone gets none,
        // though the panel has closed all the same.
        PlayEffect(hcEffect, effects, Place(newHero) - below, 1.2f);
        newHero.SetActive(true);
        DevilLayer(newHero);
        newHero.GetOrAddComponent<FigureMotion>().Burst();
    }
}
