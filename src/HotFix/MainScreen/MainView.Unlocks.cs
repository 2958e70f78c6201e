namespace HotFix.Kestrav;

/// <summary>Which functions are open yet, as their buttons show it.</summary>
public sealed partial class MainView
{
    private const float BubbleTime = 5;
    private const int ChatPlace = 296;
    private const int WallButtonWidth = 130;

    /// <summary>The board's helpers, beside which the chat button stands.</summary>
    private static readonly int[] btnId = [GameFunction.TidyUp, GameFunction.FasterSummons, GameFunction.AutomaticMerging];

    private readonly ScreenButton[] buttons;
    private readonly UnlockShow unlockShow;

    private bool isBubbleDue;
    private bool isBubbleShown;
    private float bubbleTime;

    /// <summary>The screen stands, so what comes now is new to the player's eyes.</summary>
    private bool isEntered;

    private void ShowButtons() => UpdateUnlockFunction().Forget();

    private async Task UpdateUnlockFunction()
    {
        foreach (var button in buttons)
            ShowButton(button);
        ShowNoviceTask();
        ShowMail();
        PlaceChat();
        await ShowRebirthLock();
        if (sceneObject.Exists())
            ShowRebirthHint();
    }

    private void ShowButton(string key) => ShowButton(Array.Find(buttons, button => button.Key == key)!);

    private void ShowButton(ScreenButton button)
    {
        var widget = Find(button.Key)!;
        bool isOffered = button.IsOffered?.Invoke() != false;
        if (!isOffered || button.Function == 0)
        {
            widget.SetActive(isOffered);
            return;
        }
        bool mayCome = isEntered && !widget.ActiveSelf && widget.Parent!.ActiveInHierarchy && !button.HasEntrance;
        EXTool.ShowFunctionLock(
            widget, button.Function, button.HasEffects ? Find("UI_ditujiesuo") : null, button.HasEffects ? Find("UI_gongneng1") : null).Forget();
        if (mayCome && widget.ActiveSelf)
            unlockShow.Add(widget);
    }

    private Task ShowRebirthLock()
    {
        var rebirth = Find("chongsheng");
        return EXTool.ShowFunctionLock(
            rebirth, GameFunction.Rebirth, EXTool.GetReferceKey(rebirth, "UI_chongsheng1"), EXTool.GetReferceKey(rebirth, "UI_chongsheng"));
    }

    /// <summary>Points at the rebirth until it was touched for the first time. A word about it comes only once.</summary>
    private void ShowRebirthHint()
    {
        bool isNew = playerModel.isFirstUnlock == 1;
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("chongsheng"), "UI_dianji"), isNew);
        isBubbleDue = isNew && !isBubbleShown;
    }

    /// <summary>The word waits until no banner hangs there. It goes with the first touch, after a while, or when the next one comes.</summary>
    private void UpdateBubble()
    {
        bool isTaken = HotFixMode.UI.Sky.IsTaken;
        if (isBubbleDue && !isTaken && Sky.IsSeen)
            (isBubbleDue, isBubbleShown, bubbleTime) = (false, true, BubbleTime);
        if (bubbleTime <= 0)
            return;
        bubbleTime -= GameEngine.Current.Clock.DeltaTime;
        if (GameEngine.Current.Pointer.WasPressed || isTaken)
            bubbleTime = 0;
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("chongsheng"), "tip"), bubbleTime > 0);
    }

    private void PlaceChat()
    {
        int open = btnId.Count(static id => EXTool.FunctionUnlockState(id) == FunctionUnlockEnum.Unlocked);
        if (Find("chat")?.Transform is { } chat)
            chat.AnchoredPosition = chat.AnchoredPosition with { X = ChatPlace - WallButtonWidth * open };
    }
}
