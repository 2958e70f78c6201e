/*
 * Switches between two panes, one with buttons that open links and one with a field for a letter.
 * OnEnter offers the links that the player model lists and, when there are none, opens the letters
 * alone. The draft lives in the player model between OnExit and the next OnEnter. The settings
 * hold a text that may not be sent again and the time from which the pause between letters is
 * counted; OnUpdate refreshes that pause once a second.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;
using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>Where the makers can be found outside the game, and letters to them. Without a place to show it has only the letters.</summary>
[UIView("Follow")]
public sealed class FollowView : UIView, IUpdate
{
    private const int Doors = 5;
    private const int OwnPage = 0;
    private const int GroupChat = 4;
    private const int Minute = 60;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject bbsView;
    private readonly SceneObject fbView;
    private readonly InputField desc;
    private readonly ClickPause clickCD = new(3);
    private readonly Every second = new(1);

    public FollowView(SceneObject sceneObject) : base(sceneObject)
    {
        var center = Find("Center")!;
        bbsView = EXTool.GetReferceKey(center, "0")!;
        fbView = EXTool.GetReferceKey(center, "1")!;
        desc = EXTool.GetReferceKey<InputField>(fbView, "InputField")!;
        OnClick("bbsBtnDim", () => SetBtnViewState(true));
        OnClick("fbBtnDim", () => SetBtnViewState(false));
        OnClick(EXTool.GetReferceKey(fbView, "sendBtn"), OnClickSend);
        OnClick(EXTool.GetReferceKey(fbView, "sendBtnDim"), static () => EXTool.TextTips("FollowView_Tips_3"));
    }

    private static SettingsStore Settings => GameEngine.Current.Settings;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        int longest = playerModel.defaultParam[GameParameter.LongestLetter];
        desc.CharacterLimit = longest;
        desc.Value = playerModel.letterDraft;
        EXTool.SetText(fbView, "Placeholder", EXTool.Format("FollowView_Text_4", longest));
        bool hasDoors = SetJumpBtn();
        Show("tabs", hasDoors);
        Show("onlyLetters", !hasDoors);
        if (!hasDoors)
            EXTool.SetText(Find("Win"), "title", HotFixMode.Localization.Get("FollowView_Letters"));
        SetBtnViewState(hasDoors);
        // Sets the send button right at once, without waiting for the next tick of OnUpdate.
        ShowPause();
    }

    public override void OnExit()
    {
        base.OnExit();
        playerModel.letterDraft = desc.Value;
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.FeedbackSucceed })
            return;
        // Emptied only now that the letter has arrived, so a failed sending keeps the words, and
        // OnExit doesn't save a sent letter as the draft.
        desc.Value = "";
        EXTool.TextTips("FollowView_Tips_2");
        ShowPause();
    }

    public void OnUpdate()
    {
        if (second.HasPassed())
            ShowPause();
    }

    private bool SetJumpBtn()
    {
        bool hasDoors = false;
        for (int i = 0; i < Doors; i++)
        {
            // The handler needs a copy: the loop has a single i, which is 5 by the time anybody
            // clicks.
            int number = i;
            var door = EXTool.GetReferceKey(bbsView, i.ToString(CultureInfo.InvariantCulture))!;
            // The model's list counts from 1 and the doors from 0, so a 5 in the list offers door
            // 4, the group chat.
            bool isOffered = playerModel.followViewJumpBtns.Contains(i + 1);
            door.SetActive(isOffered);
            hasDoors |= isOffered;
            OnClick(door, () => Visit(number));
        }
        return hasDoors;
    }

    private static void Visit(int door)
    {
        // Doors 0 and 4 have addresses of their own, and the others pass an empty one. The tip
        // appears whenever OpenLink answers false.
        if (!Framework.OpenLink(door switch { OwnPage => Framework.pageUrl, GroupChat => Framework.groupChatUrl, _ => "" }))
            EXTool.TextTips("FollowView_Tips_1");
    }

    /// <param name="state">Whether the doors are shown, and not the letters.</param>
    private void SetBtnViewState(bool state)
    {
        // The open pane's tab shows its plain button and the other tab its Dim one, which carries
        // the click that switches over.
        bbsView.SetActive(state);
        fbView.SetActive(!state);
        Show("bbsBtn", state);
        Show("fbBtnDim", state);
        Show("bbsBtnDim", !state);
        Show("fbBtn", !state);
    }

    private void OnClickSend()
    {
        // The text is checked first, so the click pause is asked only about a letter that could go
        // out. The field isn't emptied here; that waits for FeedbackSucceed.
        string text = desc.Value;
        if (string.IsNullOrWhiteSpace(text))
            EXTool.TextTips("FollowView_Text_1");
        else if (text == Settings.GetString(PlayerModel.LetterKey))
            EXTool.TextTips("FollowView_Text_2");
        else if (clickCD.IsOver())
            playerModel.SendClientFeedbackToServer(text);
    }

    /// <summary>While the postman is out there is nobody to take a letter.</summary>
    private void ShowPause()
    {
        // Zero minutes show the send button and any more show the postman, so the two sets are
        // never on together.
        long pause = CountMinutesLeft();
        foreach (string key in (string[])["sendBtn", "bag"])
            EXTool.TrySetActive(EXTool.GetReferceKey(fbView, key), pause == 0);
        foreach (string key in (string[])["sendBtnDim", "postman", "sendCd"])
            EXTool.TrySetActive(EXTool.GetReferceKey(fbView, key), pause > 0);
        EXTool.SetText(fbView, "sendCd", EXTool.Format("FollowView_Text_8", pause));
    }

    private long CountMinutesLeft()
    {
        // Without a readable time of a last letter there is no pause.
        if (!long.TryParse(Settings.GetString(PlayerModel.LetterTimeKey), CultureInfo.InvariantCulture, out long last))
            return 0;
        // Whole minutes, rounded towards zero. With a pause of 600 seconds, 150 seconds gone are 2
        // minutes and leave 8; after 59 seconds all 10 are still left. A clock less than a minute
        // behind counts as 0 minutes gone and keeps the full pause, while one further behind lifts
        // it.
        long minutes = (playerModel.ServerNowTime - last) / Minute;
        // A clock that was set back must not lock the letters for good.
        return minutes < 0 ? 0 : Math.Max(0, (playerModel.defaultParam[GameParameter.LetterPause] / Minute) - minutes);
    }
}
