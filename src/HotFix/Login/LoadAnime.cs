using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Covers a login screen while the servers are asked, and gives up after 20 seconds.</summary>
[UIView("Login")]
public sealed class LoadAnime : UIView, IUpdate
{
    /// <summary>The phase in which a server is chosen and the role logs in.</summary>
    public const int Role = 2;

    /// <summary>The phase in which the account logs in.</summary>
    public const int Account = 3;

    private const float autoCloseTime = 20;
    private const float duration = 0.25f;

    private readonly CanvasGroup bgCg;
    private readonly Text? tipText;
    private float timeCount;
    private int state;
    private double changeTime;

    /// <summary>The black cut covers the screen, and behind it the main screen loads.</summary>
    private bool isEntering;

    public LoadAnime(SceneObject sceneObject) : base(sceneObject)
    {
        tipText = EXTool.GetReferceKey<Text>(sceneObject, "Text");
        bgCg = sceneObject.GetOrAddComponent<CanvasGroup>();
        bgCg.Alpha = 0;
    }

    /// <summary>Opens the overlay, or lets an open one begin the next phase.</summary>
    public static async Task Show(int phase)
    {
        if (HotFixMode.UI.GetUIView<LoadAnime>() is { } open)
            open.SetPhase(phase);
        else
            await HotFixMode.UI.Push<LoadAnime>(UILayer.Low, allowMulti: false, phase);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        GameEngine.Current.IsLoading = true;
        SetPhase(parameters is [int phase, ..] ? phase : Account);
        bgCg.FadeTo(1, duration);
    }

    /// <summary>However the wait has ended: unless the main screen comes now, nothing loads any more.</summary>
    public override void OnExit()
    {
        base.OnExit();
        GameEngine.Current.IsLoading = isEntering;
    }

    public void OnUpdate()
    {
        if (timeCount >= autoCloseTime)
        {
            EXTool.TextTips("Login_1");
            Fail();
            return;
        }
        timeCount += GameEngine.Current.Clock.DeltaTime;
        double now = GameEngine.Current.Clock.RealTime;
        if (now - changeTime > 1)
            ShowText(now);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.LoginRolefail:
                // Why it failed was said already.
                Fail();
                break;
            case UINotifyEvent.LoginSuccess:
                SetPhase(Role);
                break;
            case UINotifyEvent.LoginRoleSuccess:
                CloseInTheDark().Forget();
                break;
        }
    }

    private void SetPhase(int phase)
    {
        state = phase;
        timeCount = 0;
        ShowText(GameEngine.Current.Clock.RealTime);
    }

    private void ShowText(double now)
    {
        changeTime = now;
        if (tipText is not null)
            tipText.Value = EXTool.WithDots("Login_" + state.ToString(CultureInfo.InvariantCulture), now);
    }

    private void Fail()
    {
        Close();
        var account = HotFixMode.GameModel.GetModel<AccountModel>();
        // The role came and the main screen didn't. It has to leave, or no other login counts.
        if (account.isLogin)
            account.GiveUp();
        else if (HotFixMode.UI.GetUIView<LoginView>() is { } login)
            login.Recover(1);
        else if (HotFixMode.UI.GetUIView<DirectLoginView>() is { } direct)
            direct.Recover(1);
        else if (HotFixMode.UI.GetUIView<EnterGameView>() is null)
            account.RebackToLogin();
    }

    /// <summary>The way into the game begins with a black cut; until then the screen stays as it is.</summary>
    private async Task CloseInTheDark()
    {
        SetPhase(state);
        if (!await Wait(EXTool.CutTime))
            return;
        isEntering = true;
        Close();
    }

    private void Close() => HotFixMode.UI.RemoveUI(this, isDestroy: true);
}
