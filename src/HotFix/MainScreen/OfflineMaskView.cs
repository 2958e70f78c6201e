using System.Globalization;
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The quiet screen: the devils in front walk through the dark, no battle runs and the line is closed. Two quick touches bring the
/// role back.
/// </summary>
[UIView("Main")]
public sealed class OfflineMaskView : UIView, IUpdate
{
    private const float DoubleTap = 0.5f;
    private const float RetryTime = 2;
    private const int Retries = 7;
    private const float HintHeight = 50;
    private const float duration = 5;

    /// <summary>Enough for a slow walk and a double touch.</summary>
    private const int QuietFrameRate = 15;

    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
    private readonly int usualFrameRate = GameEngine.Current.TargetFrameRate;
    private readonly CanvasGroup canvasGroup;
    private readonly Text? showText;
    private double hintTime = -1;
    private bool isHintUp;

    /// <summary>When the first of two touches came; none waits when it is long ago.</summary>
    private double firstTap = double.MinValue;

    private bool inReconnect;
    private double reconnectTime;
    private int reconnectTimes;

    /// <summary>The role is there again, and the dark only fades: a line that breaks now is mended as always.</summary>
    public bool IsBack { get; private set; }

    public OfflineMaskView(SceneObject sceneObject) : base(sceneObject)
    {
        canvasGroup = sceneObject.GetOrAddComponent<CanvasGroup>();
        showText = EXTool.GetReferceKey<Text>(sceneObject, "showText");
        EXTool.TrySetActive(Find("reconnectText"), false);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowHint();
        ShowDevils();
        Leave().Forget();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        Rest(false);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ConnectRoleSuccess })
            Return().Forget();
    }

    public void OnUpdate()
    {
        if (IsBack)
            return;
        float frame = GameEngine.Current.Clock.DeltaTime;
        if (inReconnect)
            Retry(frame);
        else if (GameEngine.Current.Pointer.WasPressed)
            Tap(GameEngine.Current.Clock.Time);
        DriftHint(frame);
    }

    /// <summary>Fades in, then lets go of the battle and of the server, unless a broken line has been mended meanwhile.</summary>
    private async Task Leave()
    {
        canvasGroup.Alpha = 0;
        _ = canvasGroup.FadeTo(1, 0.5f);
        if (!await Wait(500) || IsBack)
            return;
        Rest(true);
        if (HotFixMode.Battle.currentBattleType == BattleType.Normal)
            HotFixMode.Battle.DestroyCurrentBattle();
        SendViewEvent(UINotifyEvent.DisconnectionReset);
        HotFixMode.Network.Close();
    }

    /// <summary>The role is back: the battle starts anew while the dark fades.</summary>
    private async Task Return()
    {
        IsBack = true;
        // A late answer still comes when giving up is offered already.
        HotFixMode.UI.RemoveUI<ReconnectDialogView>(isDestroy: true);
        Rest(false);
        foreach (string part in (string[])["devils", "showText", "reconnectText"])
            EXTool.TrySetActive(Find(part), false);
        _ = canvasGroup.FadeTo(0, 1.5f);
        if (HotFixMode.Battle.currentBattleType == BattleType.None)
            HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        if (!await Wait(1500))
            return;
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        SendViewEvent(UINotifyEvent.OfflineMaskTimeRun);
    }

    /// <summary>A game that is left open all day mustn't cost much: nobody draws what the dark covers.</summary>
    private void Rest(bool isResting)
    {
        GameEngine.Current.TargetFrameRate = isResting ? QuietFrameRate : usualFrameRate;
        if (HotFixMode.UI.GetUIView<MainView>() is { } main && main.sceneObject.Exists())
            main.sceneObject.GetOrAddComponent<CanvasGroup>().Alpha = isResting ? 0 : 1;
    }

    private void Tap(double now)
    {
        if (now - firstTap > DoubleTap)
        {
            firstTap = now;
            return;
        }
        inReconnect = true;
        EXTool.TrySetActive(showText?.Owner, false);
        EXTool.TrySetActive(Find("reconnectText"), true);
        Reconnect();
    }

    private void Reconnect() => HotFixMode.Network.ReConnect(accountModel.SendRoleReconnenctReq);

    private void Retry(float frame)
    {
        EXTool.SetText(sceneObject, "reconnectText", EXTool.WithDots("Reconnect_Tip2", reconnectTime + reconnectTimes * RetryTime));
        reconnectTime += frame;
        if (reconnectTime < RetryTime)
            return;
        reconnectTime -= RetryTime;
        reconnectTimes++;
        if (reconnectTimes <= Retries)
            Reconnect();
        else if (reconnectTimes == Retries + 1)
            HotFixMode.UI.Push<ReconnectDialogView>(UILayer.High, allowMulti: false).Forget();
    }

    private void ShowHint()
    {
        if (showText is null)
            return;
        int minutes = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[HotFixMode.OfflineMask.curIndex == 2 ? GameParameter.LongIdleTime : GameParameter.ShortIdleTime] / 60;
        showText.Value = EXTool.Format("OfflineMask_2", minutes);
        showText.Color = Color.White.WithAlpha(0.5f);
        showText.Transform.LocalPosition = showText.Transform.LocalPosition with { Y = -HintHeight };
    }

    /// <summary>Lets the hint wander and glow, so that it never burns into the screen.</summary>
    private void DriftHint(float frame)
    {
        hintTime += frame;
        if (hintTime < 0 || showText is null || !showText.Owner.ActiveSelf)
            return;
        hintTime -= duration;
        isHintUp = !isHintUp;
        showText.Transform.MoveLocalY(isHintUp ? HintHeight : -HintHeight, duration);
        showText.FadeTo(isHintUp ? 1 : 0.5f, duration);
    }

    private void ShowDevils()
    {
        var team = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros();
        // Without a team the devil of the template walks alone.
        if (team.Count == 0 || Find("devil") is not { } pattern)
            return;
        EXTool.TrySetActive(pattern, false);
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        for (int i = 0; i < team.Count; i++)
        {
            if (characters.GetCharcterConfig(team[i].heroid) is not { } row)
                continue;
            var devil = EXTool.Clone(pattern, i.ToString(CultureInfo.InvariantCulture), show: false);
            if (devil.Find("skeleton") is not { } figure)
                continue;
            // They walk to the right: the first in front with the lantern, the last half asleep.
            devil.SetAsFirstSibling();
            EXTool.TrySetActive(devil.Find("lantern"), i == 0);
            EXTool.TrySetActive(devil.Find("snore"), i == team.Count - 1);
            // Out of step, so that they don't march.
            figure.Transform.LocalPosition = figure.Transform.LocalPosition with { Y = (i % 3) switch { 0 => 0, 1 => 10, _ => -10 } };
            EXTool.LoadSkeletonIcon(figure, row.path, "walk");
        }
    }
}
