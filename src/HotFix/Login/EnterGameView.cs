/*
 * Lets a logged-in account see its server and enter it. OnEnter asks for the server list, whose
 * answer arrives in HandleEventNotify, as does a choice made in SelectServerView. Both end in
 * ShowServer, which settles the inherited currentSerId that SelectServer later sends. While the
 * shown server has the OpensSoon flag, OnUpdate repeats the request.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The door to the game for an account that has logged in: its server, and the button to enter it.</summary>
[UIView("Login")]
public sealed class EnterGameView : EntryView, IUpdate
{
    private const int OpensSoon = 4;
    private const float SecondsBetweenLists = 3;
    private const int EnterPause = 3000;

    private readonly SceneObject? Win;
    private readonly SceneObject? ServerItem;
    private readonly SceneObject? EnterBtn;
    /// <summary>
    /// Seconds counted while isEnter holds. Dropping the flag doesn't clear them, so a later wait
    /// can begin part-way.
    /// </summary>
    private float curTime;

    /// <summary>The shown server is about to open, so the list is asked for again and again.</summary>
    private bool isEnter;

    public EnterGameView(SceneObject sceneObject) : base(sceneObject)
    {
        Win = Find("Win");
        ServerItem = Find("ServerItem");
        EnterBtn = Find("EnterBtn");
        OnClick("EnterBtn", () => Enter().Forget());
        OnClick("ServerItemBG", static () => HotFixMode.UI.Open<SelectServerView>());
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        currentSerId = accountModel.lastLoginSerID;
        isEnter = false;
        SetWords("EnterBtn", "login_btn_05");
        // Stays hidden until a list arrives, so no unfilled server is on view.
        EXTool.TrySetActive(Win, false);
        accountModel.SendServerList();
    }

    public override void OnExit()
    {
        base.OnExit();
        isEnter = false;
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        if (arg is not UINotifyEventArg notify)
            return;
        if (notify.notifyEvnet == UINotifyEvent.ServerList)
        {
            EXTool.TrySetActive(Win, true);
            ShowServer();
        }
        else if (ViewNews.SelectServer.TryRead(notify, out var chosen))
        {
            currentSerId = chosen.SvrID;
            ShowServer();
        }
    }

    public void OnUpdate()
    {
        if (!isEnter)
            return;
        curTime += GameEngine.Current.Clock.DeltaTime;
        if (curTime < SecondsBetweenLists)
            return;
        curTime = 0;
        accountModel.SendServerList();
    }

    protected override void CloseEntryViews()
    {
        base.CloseEntryViews();
        HotFixMode.UI.RemoveUI<LoginSetView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<SelectServerView>(isDestroy: true);
    }

    private void ShowServer()
    {
        var servers = accountModel.serverList;
        // An empty answer changes nothing: the row, currentSerId and isEnter stay, so a running
        // repetition goes on.
        if (servers.Count == 0)
            return;
        // With servers 3 and 5, a currentSerId of 5 finds the second; 0 or 9 finds none, so server
        // 3 is shown and becomes currentSerId.
        var shown = servers.Find(server => server.SvrID == currentSerId) ?? servers[0];
        currentSerId = shown.SvrID;
        isEnter = shown.SvrFlag == OpensSoon;
        EXTool.UpdateServerNodeView(ServerItem, shown);
    }

    private async Task Enter()
    {
        SetEnterTouchable(false);
        await SelectServer();
        // The pause starts after the request is sent, and the button stays dead until it ends.
        await GameEngine.Current.Scheduler.Delay(EnterPause);
        SetEnterTouchable(true);
    }

    private void SetEnterTouchable(bool isTouchable)
    {
        // The view may be gone once the pause is over, since a successful role login destroys it.
        if (EnterBtn.Exists() && EnterBtn.GetComponent<Image>() is { } image)
            image.Touchable = isTouchable;
    }
}
