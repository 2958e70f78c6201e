namespace HotFix.Kestrav;

/// <summary>The kinds of the waiting overlay; each has a text of its own.</summary>
public enum InterimTyep
{
    general = 1,
}

/// <summary>Feedback that belongs to no view: tips, the cover that stops touches, the waiting overlay, the black cut and slow motion.</summary>
public static partial class EXTool
{
    private const int InterimDelay = 300;

    /// <summary>Milliseconds until a cut is black.</summary>
    public const int CutTime = 1000;

    private static readonly object SlowMotionOwner = new();

    private static CancellationTokenSource? cts;
    private static Image? cutMask;
    private static int cuts;

    /// <summary>Shows a short tip: the text of a key, or the text itself when it is none.</summary>
    public static void TextTips(string text) =>
        HotFixMode.UI.PushDialog(UIManager.DialogType.AutoClose, null, HotFixMode.Localization.Get(text)).Forget();

    /// <summary>Tells the player why the server refused.</summary>
    public static void ErrorCodeTips(long result) => TextTips(FormattableString.Invariant($"Msg_RecCode_{result}"));

    /// <summary>Nothing can be touched, because something is shown that must come to its end.</summary>
    public static bool IsMasked => GetBattleCollectorObj("Mask") is { ActiveSelf: true };

    public static void OpenMask() => TrySetActive(GetBattleCollectorObj("Mask"), true);

    public static void CloseMask() => TrySetActive(GetBattleCollectorObj("Mask"), false);

    /// <summary>Takes the launcher's screen away; it never comes back.</summary>
    public static void HandleLauncherLoginView(bool isOpen)
    {
        if (!isOpen)
            TrySetActive(GetBattleCollectorObj("LoginView")?.Parent, false);
    }

    public static Image? screenCutMask => GetBattleCollectorObj("ScreenCutMask")?.GetComponent<Image>();

    /// <summary>Fades to black, calls back there, and shows the game again.</summary>
    public static void OpenScreenCutMask(NoneParamCallBack? callback) => CutScreen(callback).Forget();

    /// <summary>
    /// The same, to be waited for; the callback may take its time under the black cover. A second cut joins one that runs: it
    /// stays black until both are done.
    /// </summary>
    public static async Task CutScreen(NoneParamCallBack? callback, Func<Task>? work = null)
    {
        if (screenCutMask is not { } mask)
            return;
        if (cutMask != mask)
            (cutMask, cuts) = (mask, 0);
        cuts++;
        if (!mask.Owner.ActiveSelf)
            mask.Color = Color.Black.WithAlpha(0);
        mask.Owner.SetActive(true);
        if (mask.Color.A < 1)
        {
            _ = mask.FadeTo(1, CutTime / 1000f).InRealTime();
            await GameEngine.Current.Scheduler.Delay(CutTime);
        }
        try
        {
            callback?.Invoke();
            if (work is not null)
                await work();
        }
        finally
        {
            if (--cuts == 0)
                _ = mask.FadeTo(0, CutTime / 1000f).InRealTime();
        }
        await GameEngine.Current.Scheduler.Delay(CutTime);
        if (cuts == 0 && mask.Exists())
            mask.Owner.SetActive(false);
    }

    /// <summary>Shows the waiting overlay unless it is closed within a moment: a quick answer shows nothing.</summary>
    public static void OpenInterim(InterimTyep interim)
    {
        cts?.Cancel();
        cts = new CancellationTokenSource();
        ShowInterim(interim, cts.Token).Forget();
    }

    public static void CloseInterim()
    {
        cts?.Cancel();
        cts = null;
        HotFixMode.UI.GetUIView<InterimView>()?.SentenceDeath();
    }

    /// <summary>A text with one to three dots behind it, another number each second: somebody is at work.</summary>
    public static string WithDots(string textKey, double seconds)
    {
        var localization = HotFixMode.Localization;
        return localization.Get(textKey) + string.Concat(Enumerable.Repeat(localization.Get("Reconnect_1"), (int)seconds % 3 + 1));
    }

    /// <summary>Stops game time and lets it run up to its pace again over that many seconds of real time.</summary>
    public static async Task SlowMotion(float duration)
    {
        if (duration <= 0)
            return;
        var engine = GameEngine.Current;
        for (int i = 0; i < duration / 0.1f; i++)
        {
            engine.Clock.SetTimeScale(SlowMotionOwner, i * 0.1f / duration);
            await engine.Scheduler.Delay(100);
        }
        engine.Clock.SetTimeScale(SlowMotionOwner, 1);
    }

    private static async Task ShowInterim(InterimTyep interim, CancellationToken cancellation)
    {
        await GameEngine.Current.Scheduler.Delay(InterimDelay, cancellation);
        await HotFixMode.UI.Push<InterimView>(UILayer.Low, allowMulti: false, interim);
        // The answer may come while the overlay loads.
        if (cancellation.IsCancellationRequested)
            HotFixMode.UI.GetUIView<InterimView>()?.SentenceDeath();
    }
}
