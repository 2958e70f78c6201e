/*
 * Draws the sign-in record held by SigninModel and sends the player's claims to it. OnEnter hides
 * the window and asks for the record; its arrival calls Init, which draws everything and shows the
 * window. A click only sends a request, and the answer comes back through UpdateSign. By then the
 * model has changed the record, which ack shares, so the view only has to redraw. A devil that
 * arrives with today's gift is shown in SignDevilGetView after a short wait.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The sign-in window: a cake of which every day eats a slice, with a devil under the cover in the middle, and gifts for all days
/// together. It stays hidden until the server has told how far the player is.
/// </summary>
[UIView("Signin")]
public sealed class SigninView : UIView
{
    private const int EatingTime = 1000;
    /// <summary>
    /// Six slices of 60 degrees make the full circle; the seventh day lies in the middle and isn't
    /// turned.
    /// </summary>
    private const int DegreesOfSlice = 60;
    private const float SizeOfLast = 1.7f;

    private static readonly Color DayColor = new(209 / 255f, 207 / 255f, 248 / 255f, 0.75f);

    private readonly SigninModel signinModel = HotFixMode.GameModel.GetModel<SigninModel>();
    private readonly SceneObject weekReward;
    private readonly SceneObject signDevil;
    private readonly SceneObject flickerEffect;
    private readonly SceneObject dropEffect;
    private readonly SceneObject starEffect;
    private readonly SceneObject sevenEffect;
    private readonly UICircularScrollView circularScrollView;

    /// <summary>
    /// The rows of the current week, and below those of round 0 for days in all. Both are empty
    /// until Init fills them.
    /// </summary>
    private List<SigninConfig> weekConfigs = [];
    private List<SigninConfig> totalConfigs = [];
    /// <summary>
    /// An empty record to begin with, so that it can be read before the answer; Init puts the
    /// model's own object here.
    /// </summary>
    private Msg_SignDataAck ack = new();

    public SigninView(SceneObject sceneObject) : base(sceneObject)
    {
        (weekReward, signDevil) = (Find("weekReward")!, Find("signDevil")!);
        (flickerEffect, dropEffect) = (InWeek("UI_qiandao"), InWeek("UI_qiandao1"));
        (starEffect, sevenEffect) = (InWeek("UI_qiandao2"), InWeek("UI_qiandao3"));
        circularScrollView = Find<UICircularScrollView>("ScrollView");
        circularScrollView.Init(InitScrollViewItem);
        Find<Text>("returnTips").FadeTo(0, 1.5f).Swing();
        if (LocalizationSprite.LoadSprite("qiandao") is { } title)
            Find<Image>("titleIcon").Sprite = title;
        for (int day = 1; day <= SigninConfig.DaysOfRound; day++)
        {
            // Each handler needs its own day. The loop variable is shared and would be 8 for all
            // of them by the time of a click.
            int clicked = day;
            OnClick(GetCell(day), () => OnClickSign(clicked));
        }
    }

    private bool IsOpenToday => ack.today == 0;

    /// <summary>
    /// True from the claim of the seventh day until a record with an open day arrives, which Init
    /// turns into the next week.
    /// </summary>
    private bool IsRoundOver => ack is { day: SigninConfig.DaysOfRound, today: 1 };

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("closeTips");
        // The window itself is in this list. Being inactive also tells Init that it draws for the
        // first time, and UpdateSign that there is no slice to eat.
        foreach (var part in (SceneObject[])[flickerEffect, dropEffect, starEffect, sevenEffect, signDevil, sceneObject])
            part.SetActive(false);
        signinModel.SendSignin();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.RecieveSignData:
                Init();
                break;
            case UINotifyEvent.UpdateSignDate when ViewNews.UpdateSignDate.TryRead(news, out var claimed):
                UpdateSign(claimed.Kind, (int)claimed.Devil, claimed.Items).Forget();
                break;
            case UINotifyEvent.SignDevilShowClose:
                starEffect.SetActive(false);
                break;
            // Considered only while today's gift is on its way or was answered last. The first
            // hero must then be the record's devil, with a known config, and no merge unit.
            case UINotifyEvent.SaveAdsRewaed when signinModel.IsTakingToday && ViewNews.SaveAdsRewaed.TryRead(news, out var granted):
                // Any other devil comes with the rewards.
                if (granted is [var hero, ..] && (uint)hero.heroid == ack.heroid && HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig((int)hero.heroid) is { IsMergeUnit: false })
                    OpenDevilView(hero).Forget();
                break;
            case UINotifyEvent.ResetAt12Point:
                // The new window asks the server again in its OnEnter, so the new day comes from
                // there and isn't worked out here.
                HotFixMode.UI.RemoveUI(this, isDestroy: true);
                HotFixMode.UI.Open<SigninView>();
                break;
        }
    }

    private SceneObject InWeek(string key) => EXTool.GetReferceKey(weekReward, key)!;

    private SceneObject GetCell(int day) => InWeek(day.ToString(CultureInfo.InvariantCulture));

    private void Init()
    {
        if (signinModel.dataAck is not { } record)
            return;
        // This is the model's object, so the step into the next week below changes the record
        // itself. Day 7 of round 1 with today open becomes day 0 of round 2; a second call finds
        // day 0 and leaves it.
        ack = record;
        // The first day after a finished week begins the next one.
        if (ack.day == SigninConfig.DaysOfRound && IsOpenToday)
            (ack.day, ack.round) = (0, ack.round + 1);
        totalConfigs = FindRows(0);
        weekConfigs = FindRows((int)ack.round);
        // A week without rows of its own, such as round 5 in a table that ends at 2, gets the
        // rewards of LastRound.
        if (weekConfigs.Count == 0)
            weekConfigs = FindRows(SigninConfig.LastRound);

        // Both go off first because ShowDay only switches on the one for the current day, and
        // after today's claim there is none.
        flickerEffect.SetActive(false);
        sevenEffect.SetActive(false);
        for (int day = 1; day <= SigninConfig.DaysOfRound; day++)
            ShowDay(day);
        signDevil.SetActive(false);
        if (IsRoundOver)
            LoadSkeleton((int)ack.heroid);
        // Has to be read before the next line makes the window active.
        bool isFirst = !sceneObject.ActiveSelf;
        sceneObject.SetActive(true);
        circularScrollView.ShowList(totalConfigs.Count);
        // Only at the first drawing, so that a later record doesn't move the list under the
        // player's finger.
        if (isFirst)
            ShowNextTotal();
        ShowDays();
        Show("finishHint", IsRoundOver);
    }

    private List<SigninConfig> FindRows(int round) => [.. signinModel.dic.Values.Where(row => row.round == round)];

    private void ShowDay(int day)
    {
        var cell = GetCell(day);
        // ack.day counts the slices eaten. With 2 eaten and today open, cells 1 and 2 are hidden,
        // 3 is current and 4 to 7 wait. With today taken, no cell is current.
        bool isCurrent = IsOpenToday && day == ack.day + 1;
        cell.SetActive(day > ack.day);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "redPoint"), isCurrent);
        if (isCurrent)
        {
            var highlight = day == SigninConfig.DaysOfRound ? sevenEffect : flickerEffect;
            PutOn(highlight, day);
            highlight.SetActive(true);
        }
        if (day == SigninConfig.DaysOfRound)
        {
            // The last one has the plate for himself.
            cell.Transform.LocalScale = new Vector3(isCurrent ? SizeOfLast : 1);
            EXTool.SetText(cell, "num", HotFixMode.Localization.Get(ack.round == 1 ? "Signin_5" : "Signin_6"));
            return;
        }
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "slice"), !isCurrent);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "now"), isCurrent);
        EXTool.SetText(cell, "dayText", EXTool.Format("Signin_7", day));
        if (EXTool.GetReferceKey<Text>(cell, "dayText") is { } text)
            text.Color = isCurrent ? Color.White : DayColor;
        // Without a reward row or an icon to fill, the cell keeps what it showed before.
        if (weekConfigs.Find(row => row.day == day) is not { } reward || EXTool.GetReferceKey<Image>(cell, "rewardIcon") is not { } icon)
            return;
        EXTool.SetObjectOrSkeletonIcon(icon, reward.object_id);
        EXTool.SetText(cell, "num", reward.num.ToString(CultureInfo.InvariantCulture));
        // A click on today's gift takes it; the others tell what they are.
        icon.Touchable = !isCurrent;
        OnClick(icon.Owner, () => EXTool.PushItemExplainView(reward.object_id, false));
    }

    private void PutOn(SceneObject effect, int day)
    {
        var cell = GetCell(day).Transform;
        (effect.Transform.LocalPosition, effect.Transform.Rotation) = (cell.LocalPosition, cell.Rotation);
        if (day == SigninConfig.DaysOfRound)
            return;
        // Turns the particles to the slice, 60 degrees a day: day 1 gets 0, day 3 gets -120.
        foreach (var particles in effect.GetComponentsInChildren<ParticleEffect>())
            particles.StartTurn = -DegreesOfSlice * (day - 1);
    }

    private void ShowDays() => SetText("curDays", EXTool.Format("Signin_3", ack.total));

    /// <summary>Scrolls to the first gift that wasn't taken yet, with the last one before it.</summary>
    private void ShowNextTotal()
    {
        // A row without an entry in the record counts as not taken, just like one whose status
        // isn't 1. If all are taken, the list goes to its end.
        int next = totalConfigs.FindIndex(row => FindEntry(row) is not { status: 1 });
        if (next < 0)
            next = totalConfigs.Count;
        if (circularScrollView.Owner.GetComponent<ScrollView>() is { } scroll && circularScrollView.m_CellObject is { } cell)
        {
            // The content moves left, hence the negative position, and never beyond its last full
            // view. With cells of 100 and gaps of 10, next = 3 gives -220; next = 0 would give a
            // shift to the right and is held at 0.
            float longest = Math.Max(0, scroll.Content.Transform.Width - scroll.Viewport.Width);
            scroll.ContentPosition = new Vector2(-Math.Clamp((next - 1) * (cell.Transform.Width + circularScrollView.m_Spacing), 0, longest), 0);
        }
    }

    private SignTotal? FindEntry(SigninConfig row) => ack.lists.Find(entry => entry.day == row.day);

    private void InitScrollViewItem(SceneObject cell, int index)
    {
        var row = totalConfigs[index];
        bool isTaken = FindEntry(row) is { status: 1 };
        // Depends on the total of days, not on today, so several gifts can be ready at once.
        bool isReady = !isTaken && ack.total >= row.day;
        EXTool.SetQualityBG(row.object_id, EXTool.GetReferceKey<Image>(cell, "frame"));
        EXTool.SetObjectOrSkeletonIcon(EXTool.GetReferceKey(cell, "icon"), row.object_id);
        EXTool.SetText(cell, "num", row.num > 1 ? row.num.ToString(CultureInfo.InvariantCulture) : "");
        EXTool.SetText(cell, "days", EXTool.Format("Signin_7", row.day));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "gotImage"), isTaken);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "UI_dailingqu"), isReady);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "redPoint"), isReady);
        OnClick(cell, () => OnClickTotalSign(row));
    }

    private void OnClickSign(int day)
    {
        // Asked first, so that after today's gift any remaining slice gives this answer. Otherwise
        // only the slice right after those eaten can be claimed.
        if (!IsOpenToday)
            EXTool.TextTips("Signin_Eaten");
        else if (day != ack.day + 1)
            EXTool.TextTips("Signin_12");
        else
            signinModel.SendSigninReward(SigninModel.Today, day);
    }

    private void OnClickTotalSign(SigninConfig row)
    {
        // Too few days so far: the click explains the gift instead of asking for it.
        if (ack.total < row.day)
            EXTool.PushItemExplainView(row.object_id, false);
        else
            signinModel.SendSigninReward(SigninModel.Total, row.day);
    }

    /// <summary>A gift was taken; the record knows it already.</summary>
    private async Task UpdateSign(int kind, int heroId, List<ItemData> items)
    {
        // Midnight may have opened the window anew meanwhile, and no slice is shown yet.
        if (kind == SigninModel.Today && sceneObject.ActiveSelf)
        {
            // The model has already counted the day, so this is the slice just claimed: from 2
            // eaten it went to 3, and cell 3 disappears.
            Eat((int)ack.day);
            EXTool.TextTips("Signin_9");
            ShowDays();
            circularScrollView.UpdateList();
            bool isOpen = await Wait(EatingTime);
            // The role logged out during the wait, which clears the record; its rewards aren't
            // shown any more.
            if (signinModel.dataAck is null)
                return;
            // It would lie on what is shown next.
            HotFixMode.UI.CloseDialog<AutoTipView>();
            // The devil takes the place of the reward window only if there is one and the view is
            // still open. In all other cases the items pop up, even over a closed sign-in window.
            if (heroId != 0 && isOpen)
                LoadSkeleton(heroId);
            else
                EXTool.PopRewardView(items);
        }
        else
        {
            EXTool.PopRewardView(items);
        }
        // The rewards above don't need this window, but what follows touches its own parts.
        if (isClose)
            return;
        Show("finishHint", IsRoundOver);
        circularScrollView.UpdateList();
    }

    private void Eat(int day)
    {
        HotFixMode.Audio.PlayUISound("success.wav");
        GetCell(day).SetActive(false);
        flickerEffect.SetActive(false);
        sevenEffect.SetActive(false);
        // The last day has no slice that could drop.
        if (day == SigninConfig.DaysOfRound)
            return;
        PutOn(dropEffect, day);
        // Switched off first so that it plays again if it is still active from an earlier day.
        dropEffect.SetActive(false);
        dropEffect.SetActive(true);
    }

    /// <summary>Puts the week's devil onto the empty plate.</summary>
    private void LoadSkeleton(int heroId)
    {
        // A devil without a config leaves the plate as it is.
        if (HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(heroId) is not { } config)
            return;
        signDevil.SetActive(true);
        EXTool.LoadSkeletonIcon(signDevil, config.path, "idle");
    }

    private async Task OpenDevilView(HeroItem hero)
    {
        // The stars shine from now until SignDevilShowClose reports that the devil's window was
        // closed.
        starEffect.SetActive(true);
        if (await Wait(EatingTime))
            HotFixMode.UI.Open<SignDevilGetView>(hero);
    }
}
