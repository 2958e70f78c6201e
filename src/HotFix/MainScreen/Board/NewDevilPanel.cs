/*
 * Stages the reveal of a merged devil and his prize, then hands over to the board.
 * DevilInformationShow prepares the parts and starts the opening, which ends in Reveal through a
 * tap or after a delay, whichever comes first. Reveal lands the model, lights the stars and offers
 * the buttons. Either button goes through CloseResult, which clears the stage and has the board's
 * merges welcome the devil. The active states of devilCompound and devilInformation double as
 * state: the panel is open, and the devil is already revealed.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The show of a devil that was just merged: two hug, the light asks who it will be, and there he is.</summary>
internal sealed class NewDevilPanel : UIPart
{
    private const int OpeningTime = 3400;
    private const int StarTime = 120;
    private const float FlashTime = 0.3f;
    private const float SizeOfDevil = 3.5f;

    private readonly MergeBoard board;
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject devilCompound;
    private readonly SceneObject heroComEffect;
    private readonly SceneObject heroModel;
    private readonly SceneObject devilInformation;
    private readonly SceneObject sureBtn;
    private readonly SceneObject checkBtn;
    private readonly Vector3 sureBtnPos;
    private readonly DevilIntroduction introduction;

    /// <summary>The big devil of the panel.</summary>
    private SceneObject? devilModelShown;

    private DevilData? devilData;

    public NewDevilPanel(MergeBoard board)
    {
        this.board = board;
        sceneObject = board.sceneObject;
        (devilCompound, heroComEffect, heroModel) = (Find("devilCompound")!, Find("UI_herozhaohuan2")!, Find("heroModel")!);
        (devilInformation, sureBtn, checkBtn) = (Find("DevilInformation")!, Find("sureBtn")!, Find("checkBtn")!);
        introduction = new DevilIntroduction(devilCompound, devilInformation, InPanel("UI_xingjitexiao"));
        // Kept because OfferWelcome moves the button along X; Y and Z are taken from here each
        // time.
        sureBtnPos = sureBtn.Transform.LocalPosition;
        // heroComEffect and heroModel are patterns that each show clones. devilInformation has to
        // start hidden, or Reveal would take the devil for revealed already.
        foreach (var part in (SceneObject[])[devilCompound, heroComEffect, heroModel, devilInformation])
            part.SetActive(false);
        OnClick("sureBtn", OnClickClose);
        OnClick("checkBtn", OnClickCheak);
    }

    public bool IsOpen => devilCompound.ActiveSelf;

    /// <summary>The player's very first devil was merged just now. Nobody skips that show.</summary>
    public bool IsFirst { get; set; }

    /// <summary>Raises the panel above the screen, and gives it its title.</summary>
    public void SortResult()
    {
        // The opening takes Depth + 92 when a show starts, so these orders must rest on the same
        // depth. With a depth of 100 the panel gets 190, its parts 191, the opening 192 and the
        // hint 193.
        int order = board.Depth + 90;
        devilCompound.GetOrAddComponent<Canvas>().SortingOrder = order;
        foreach (string part in (string[])["devil", "text", "buttons"])
            if (InPanel(part) is { } child)
                child.GetOrAddComponent<Canvas>().SortingOrder = order + 1;
        // The opening lies between them.
        if (InPanel("tips") is { } hint)
            hint.GetOrAddComponent<Canvas>().SortingOrder = order + 3;
        if (InPanel("titleIcon")?.GetComponent<Image>() is { } title)
        {
            // Without a localized sprite the title keeps the one it has.
            title.Sprite = LocalizationSprite.LoadSprite("gongxihuode") ?? title.Sprite;
            title.SetNativeSize();
        }
    }

    public async Task DevilInformationShow(ulong devil, int rewardID, int rewardNum, CharacterConfig config)
    {
        // IsFirst has to be set before this call: it decides here whether there is a hint and a
        // tap handler, and Reveal clears it at the end.
        bool isSkippable = !IsFirst;
        HotFixMode.GameModel.GetModel<HandbookModel>().Present(config.ID);
        // Each show has a clone of its own, so a delayed Reveal can tell by its absence that this
        // opening is over.
        var opening = heroComEffect.Clone(devilCompound);
        opening.Transform.LocalPosition = Vector3.Zero;
        opening.GetOrAddComponent<Canvas>().SortingOrder = board.Depth + 92;
        opening.SetActive(true);
        devilCompound.SetActive(true);
        EXTool.TrySetActive(InPanel("titleIcon"), true);
        EXTool.TrySetActive(InPanel("tips"), isSkippable);
        HotFixMode.Audio.PlayUISound("mowanghecheng.wav");
        // Both buttons stay away until the stars are lit, so neither can close the panel during
        // the opening.
        sureBtn.SetActive(false);
        checkBtn.SetActive(false);
        ShowPrize(rewardID, rewardNum);

        devilModelShown = EXTool.Clone(heroModel, config.path, show: false);
        devilModelShown.Transform.LocalScale = new Vector3(SizeOfDevil, SizeOfDevil, 1);
        EXTool.LoadSkeletonIcon(devilModelShown, config.path);
        devilData = HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(devil);
        introduction.Show(config, devilData);

        if (isSkippable)
            UIEventListener.Get(devilCompound, ClickSound).onClick = _ => Reveal(opening).Forget();
        // A tap doesn't shorten this delay. The Reveal after it then returns without doing
        // anything, so the task of this method doesn't wait for the stars that the tapped Reveal
        // lights.
        await GameEngine.Current.Scheduler.Delay(OpeningTime);
        await Reveal(opening);
    }

    private SceneObject? InPanel(string key) => EXTool.GetReferceKey(devilCompound, key);

    /// <summary>Ends the opening, which a tap may have done already, and lets the devil land among his stars.</summary>
    private async Task Reveal(SceneObject opening)
    {
        // Reveal can be called twice for one show. After a tap, devilInformation is active; if the
        // panel was closed again meanwhile, the faded opening no longer exists. Either sign stops
        // the late call.
        if (!opening.Exists() || devilInformation.ActiveSelf)
            return;
        // Only its light stays as bright as it is, and goes out over him.
        opening.GetComponent<ClipAnimation>()!.Enabled = false;
        foreach (var part in opening.Children)
            part.SetActive(part.Name == "flash");
        // Not awaited: the devil lands while the light is still fading, and the clone is destroyed
        // once the fade ends.
        _ = opening.GetOrAddComponent<CanvasGroup>().FadeTo(0, FlashTime).InRealTime().OnFinished(opening.DestroyNow);
        UIEventListener.Get(devilCompound, ClickSound).onClick = null;
        EXTool.TrySetActive(InPanel("tips"), false);
        devilInformation.SetActive(true);
        Land();
        // When LightStars yields false, the buttons stay hidden and IsFirst keeps its value.
        if (!await introduction.LightStars(StarTime))
            return;
        OfferWelcome();
        IsFirst = false;
    }

    private void Land()
    {
        if (!devilModelShown.Exists())
            return;
        DevilIntroduction.Land(devilModelShown, heroModel.Transform.LocalPosition.Y, SizeOfDevil);
        // Off and on again, so that an effect left active by an earlier landing is activated anew.
        EXTool.TrySetActive(InPanel("landing"), false);
        EXTool.TrySetActive(InPanel("landing"), true);
    }

    private void OfferWelcome()
    {
        bool canGrow = EXTool.FunctionUnlockState(GameFunction.DevilGrowth) == FunctionUnlockEnum.Unlocked;
        // Sent before CheckGuidePlaying is asked, so that a guide which starts on this event
        // already counts and hides the title.
        if (!canGrow)
            GuideManager.SendTirggerEvent(GuideTriggerConst.FIRST_COMPOUND_DEVIL);
        // The guide speaks in the title's place.
        EXTool.TrySetActive(InPanel("titleIcon"), !GuideManager.CheckGuidePlaying());
        // Next to the check button, the sure button takes the positive side: with that one at X
        // -150 it goes to 150. Alone, it stands at 0.
        sureBtn.Transform.LocalPosition = sureBtnPos with { X = canGrow ? MathF.Abs(checkBtn.Transform.LocalPosition.X) : 0 };
        checkBtn.SetActive(canGrow);
        sureBtn.SetActive(true);
    }

    private void ShowPrize(int rewardID, int rewardNum)
    {
        var reward = playerModel.GetTypeObjectConfigByID(rewardID);
        // An id of 0 stands for no prize: the row is hidden, and its texts and icon are left as
        // they were.
        EXTool.TrySetActive(InPanel("get"), rewardID != 0);
        if (rewardID == 0 || reward is null)
            return;
        var texts = HotFixMode.Localization;
        // In English the sentence begins with the reward's name; other languages put a localized
        // lead-in before it.
        string start = texts.Language == Language.English ? "" : texts.Get("MainView_2");
        EXTool.SetText(devilCompound, "describe", $"{start}{texts.Get(reward.name)}!");
        EXTool.SetObjectIconTexture(InPanel("goodImage")?.GetComponent<Image>(), reward.icon).Forget();
        EXTool.SetText(devilCompound, "goodNum", FormattableString.Invariant($"+{rewardNum}"));
    }

    /// <summary>Welcomes the devil: he jumps onto the board.</summary>
    private void OnClickClose()
    {
        CloseResult(new Vector2(0, 30));
        AskForRating();
    }

    /// <summary>Has a closer look at the devil.</summary>
    private void OnClickCheak()
    {
        CloseResult(new Vector2(0, 10));
        // CloseResult leaves devilData alone, so it can still be handed over here. It is null when
        // the model knew no devil for the id.
        if (devilData is not null)
            HotFixMode.UI.Open<DevilDetailBaseView>(devilData);
        AskForRating();
    }

    private void AskForRating()
    {
        if (playerModel.CountForRating())
            HotFixMode.UI.Open<AppGradeView>();
    }

    private void CloseResult(Vector2 below)
    {
        introduction.Clear();
        if (devilModelShown.Exists())
            devilModelShown.DestroyNow();
        // Must be hidden again, since Reveal would otherwise return early in the next show and
        // never offer the buttons.
        devilInformation.SetActive(false);
        devilCompound.SetActive(false);
        board.Merges.Welcome(below);
    }
}
