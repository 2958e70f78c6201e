namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the screens before the game share: the logo, the small buttons in the corner, and the way in once the role is there.</summary>
public abstract class EntryView : UIView
{
    /// <summary>The game's own server may still be getting up when the first screen asks for its notices.</summary>
    private const int MostQuestions = 10;

    private const int QuestionPause = 1500;

    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
    protected readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    protected readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    protected EntryView(SceneObject sceneObject) : base(sceneObject)
    {
        playerModel.enterGame = sceneObject;
        OnClick("noticebtn", static () => HotFixMode.UI.Open<NoticeView>());
        OnClick("settingbtn", static () => HotFixMode.UI.Open<LoginSetView>());
        OnClick("repairBtn", AskToRepair);
    }

    public override bool IsHome => Find("settingbtn") is { } button && GameEngine.Current.DrawList.IsWithinReach(button);

    /// <summary>The server to play on; 0 leaves it to the login server.</summary>
    protected int currentSerId { get; set; }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (playerModel.playerName.TryGetValue((int)HotFixMode.Localization.Language, out var language))
            EXTool.SetLogo(EXTool.GetReferceKey<Image>(sceneObject, "logo"), language.logo);
        ShowNoticeButton();
        AskForNotices().Forget();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.LoginRoleSuccess:
                LoadMainView().Forget();
                break;
            case UINotifyEvent.GameNoticeReturn:
                ShowNoticeButton();
                break;
        }
    }

    /// <summary>Leads into the game and closes the screens before it.</summary>
    public Task LoadMainView() => MainScreenEntry.Open(this, CloseEntryViews);

    protected virtual void CloseEntryViews()
    {
        // A slow login may come through over a question, such as that for another language, which would lead out of the game again.
        HotFixMode.UI.CloseDialog<DialogOKCancelView>();
        HotFixMode.UI.RemoveUI<NoticeView>(isDestroy: true);
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
    }

    /// <summary>Gives a button its picture, which carries words of the player's language.</summary>
    protected void SetWords(string key, string sprite)
    {
        if (EXTool.GetReferceKey<Image>(sceneObject, key) is { } image && LocalizationSprite.LoadSprite(sprite) is { } words)
            image.Sprite = words;
    }

    protected async Task SelectServer()
    {
        await LoadAnime.Show(LoadAnime.Role);
        accountModel.SendSelectedServerList(currentSerId);
    }

    private void ShowNoticeButton() => Show("noticebtn", chatModel.noticeDataList.Count > 0);

    private async Task AskForNotices()
    {
        int questions = 0;
        do
            chatModel.SendGameNoticePack();
        while (await Wait(QuestionPause) && chatModel.noticeDataList.Count == 0 && ++questions < MostQuestions);
    }

    private static void AskToRepair() =>
        HotFixMode.UI.Ask("Launcher_17", static () => GameMode.Instance.DeleteOldPackageData(isExitGame: true));
}
