using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// Welcomes a new player: two lines of a story, then, piece by piece, the panel on which a portrait and a name are chosen.
/// A refused name leaves everything as it was typed.
/// </summary>
[UIView("Login")]
public sealed class CreateRoleView : UIView
{
    private static readonly string[] RevealedParts = ["bgImage", "title", "bgText", "ScrollView", "dialogBG", "nameInput", "sureBtn"];
    private static readonly string[] Flames = ["UI_huozhu1", "UI_huozhu2"];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly List<SceneObject> iconList = [];
    private SceneObject? curSelectIcon;

    /// <summary>How often the story was tapped.</summary>
    private int index;

    private double confirmTime = double.NegativeInfinity;

    /// <summary>The whole panel is there.</summary>
    private bool isComplete;

    private bool isNameClicked;

    /// <summary>What is being told, and how it is written letter by letter.</summary>
    private string sentence = "";
    private Tween? writing;

    public CreateRoleView(SceneObject sceneObject) : base(sceneObject) => OnClick("mask", OnClickStory);

    private InputField? NameField => EXTool.GetReferceKey<InputField>(sceneObject, "InputField");

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowLoginDevil(false);
        EXTool.TrySetActive(playerModel.enterGame, false);
        EXTool.TrySetActive(Find("create"), false);
        EXTool.TrySetActive(Find("effects"), false);
        foreach (string flame in Flames)
            EXTool.TrySetActive(Find(flame), false);
        foreach (string part in RevealedParts)
        {
            SetAlpha(part, 0);
            LetTouch(part, false);
        }
        SetAlpha("bgMask", 0.7f);
        Tell("CreateRole_5");
        if (NameField is { } field)
            field.Value = ProposeName();
        CreateIcons();
    }

    public override void OnExit()
    {
        base.OnExit();
        ShowLoginDevil(true);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.LoginRoleSuccess })
            CloseInTheDark().Forget();
    }

    /// <summary>The way into the game begins with a black cut; until then the hall stays as it is.</summary>
    private async Task CloseInTheDark()
    {
        if (await Wait(EXTool.CutTime))
            HotFixMode.UI.RemoveUI(this, isDestroy: true);
    }

    /// <summary>The account's number makes the name unlike any other; of a long one only the end fits.</summary>
    private string ProposeName()
    {
        const string Title = "Lord_";
        string number = accountModel.accountID.ToString(CultureInfo.InvariantCulture);
        return Title + number[Math.Max(0, number.Length - (NameLength.Most - Title.Length))..];
    }

    /// <summary>A tap ends the sentence that is being written; the next one goes on.</summary>
    private void OnClickStory()
    {
        if (EXTool.GetReferceKey<Text>(sceneObject, "TalkText") is { } text && text.Value.Length < sentence.Length)
        {
            writing?.Stop();
            text.Value = sentence;
            return;
        }
        index++;
        if (index == 1)
        {
            EXTool.TrySetActive(Find("story1"), false);
            EXTool.TrySetActive(Find("story2"), true);
            Tell("CreateRole_6");
            return;
        }
        EXTool.TrySetActive(Find("create"), true);
        EXTool.TrySetActive(Find("guide"), false);
        Reveal().Forget();
    }

    /// <summary>Lights the room and brings the panel in, one thing after the other. The name can be confirmed at the end.</summary>
    private async Task Reveal()
    {
        Fade("bgImage", 1, 2);
        if (!await Wait(300))
            return;
        Fade("title", 1, 1.5f);
        if (!await Wait(900))
            return;
        EXTool.TrySetActive(Find("effects"), true);
        HotFixMode.Audio.PlayUISound("success.wav");
        if (!await Wait(150))
            return;
        foreach (string flame in Flames)
            EXTool.TrySetActive(Find(flame), true);
        if (!await Wait(200))
            return;
        Fade("bgMask", 0, 1.5f);
        if (!await Wait(800))
            return;
        foreach (string part in (string[])["bgText", "ScrollView", "dialogBG", "nameInput"])
        {
            Fade(part, 1, 1.5f);
            if (!await Wait(400))
                return;
            LetTouch(part, true);
        }
        Fade("sureBtn", 1, 1.5f);
        LetTouch("sureBtn", true);
        OnClick("sureBtn", Confirm);
        if (NameField is not { } field)
            return;
        field.Validate = ChangeNameView.ValidateAloud;
        field.Submitted += _ => Confirm();
        UIEventListener.Get(field.Owner).onClick = _ => MarkProposal();
        isComplete = true;
        WriteOn();
    }

    /// <summary>Gives the name the keyboard. The proposed one is marked, so that the first letter replaces it; the player's own isn't.</summary>
    private void WriteOn()
    {
        if (!isComplete || NameField is not { IsFocused: false } field)
            return;
        field.Activate();
        if (field.Value != ProposeName())
            field.MoveCaretToEnd();
    }

    /// <summary>Whoever clicks into the proposed name wants another one, and there is no room behind it. Only the next click sets the caret.</summary>
    private void MarkProposal()
    {
        if (!isNameClicked && NameField is { } field && field.Value == ProposeName())
            field.SelectAll();
        isNameClicked = true;
    }

    private void Confirm()
    {
        // An impatient second click would ask for a second role.
        double now = GameEngine.Current.Clock.RealTime;
        if (curSelectIcon is null || now - confirmTime < 1)
            return;
        confirmTime = now;
        accountModel.SendRoleCreate(NameField?.Value.Trim() ?? "", int.Parse(curSelectIcon.Name, CultureInfo.InvariantCulture));
    }

    private void CreateIcons()
    {
        if (Find("headIcon") is not { } template || iconList.Count > 0)
            return;
        // The others come with the player's level.
        foreach (var row in playerModel.headIconConfigs.Where(static row => row.level <= 1))
        {
            var icon = EXTool.Clone(template, row.ID, show: false);
            EXTool.SetRoleHeadTexture(EXTool.GetReferceKey<Image>(icon, "icon"), row.ID);
            EXTool.TrySetActive(EXTool.GetReferceKey(icon, "selectBG"), false);
            UIEventListener.Get(icon, "button.wav").onClick = OnClickIcon;
            iconList.Add(icon);
        }
        if (iconList.Count > 0)
            Select(iconList[0]);
    }

    private void OnClickIcon(SceneObject icon)
    {
        Select(icon);
        SetAlpha("talk", 0);
        Fade("talk", 1, 0.5f);
        WriteOn();
    }

    /// <summary>Marks the portrait, lets it speak and calls its owner onto the carpet. All go by the icon's name, the number of its row.</summary>
    private void Select(SceneObject icon)
    {
        curSelectIcon = icon;
        foreach (var other in iconList)
            EXTool.TrySetActive(EXTool.GetReferceKey(other, "selectBG"), other == icon);
        if (Find("figures") is { } figures)
            foreach (var figure in figures.Children)
                figure.SetActive(figure.Name == icon.Name);
        int id = int.Parse(icon.Name, CultureInfo.InvariantCulture);
        if (playerModel.headIconConfigs.Find(row => row.ID == id) is { } row)
            EXTool.SetText(sceneObject, "talk", HotFixMode.Localization.Get(row.talk));
    }

    private void Tell(string key)
    {
        if (EXTool.GetReferceKey<Text>(sceneObject, "TalkText") is not { } text)
            return;
        sentence = HotFixMode.Localization.Get(key);
        text.Value = "";
        writing = text.Type(sentence, sentence.Length * 0.02f);
    }

    private void SetAlpha(string key, float alpha)
    {
        if (Find(key)?.GetOrAddComponent<CanvasGroup>() is { } group)
            group.Alpha = alpha;
    }

    /// <summary>What can't be seen yet can't be chosen either.</summary>
    private void LetTouch(string key, bool isAllowed)
    {
        if (Find(key)?.GetOrAddComponent<CanvasGroup>() is { } group)
            group.Interactable = isAllowed;
    }

    private void Fade(string key, float alpha, float seconds) => Find(key)?.GetOrAddComponent<CanvasGroup>().FadeTo(alpha, seconds);

    private static void ShowLoginDevil(bool isShown) => EXTool.TrySetActive(EXTool.GetReferceKey(GameMode.Instance.DynamicLoginBG, "devil"), isShown);
}
