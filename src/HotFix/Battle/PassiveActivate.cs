/*
 * Queues the text of each OnEnter and lets OnUpdate take one out whenever curTime has reached
 * AnimeTime. SendNews then puts the text on a copy of the "tips" object, which stays hidden itself
 * as the template, and destroys that copy after its lifetime.
 */
namespace HotFix.Kestrav;

/// <summary>Tells which passive skills have just worked, one after another, and faster when many wait.</summary>
[UIView("Dialog")]
public sealed class PassiveActivate(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private const float AnimeTime = 0.75f;
    private const float Hurry = 0.8f;
    private const int Lifetime = 2000;

    private readonly Queue<string> passive = new();
    private SceneObject? go;
    /// <summary>
    /// Starts full, so that the first text needn't wait.
    /// </summary>
    private float curTime = AnimeTime;
    private bool canDisplay;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        go = Find("tips");
        EXTool.TrySetActive(go, false);
        passive.Enqueue(parameters[0] as string ?? "");
        canDisplay = true;
    }

    public void OnUpdate()
    {
        // The pages that lie over the fight would lie below the words.
        if (!canDisplay || HotFixMode.UI.GetUIView<MainView>() is { IsSkyCovered: true })
            return;
        float frame = GameEngine.Current.Clock.DeltaTime;
        curTime += frame;
        if (curTime >= AnimeTime)
        {
            if (passive.TryDequeue(out string? text))
            {
                SendNews(text).Forget();
                curTime = 0;
            }
            else
            {
                // Stops the clock until OnEnter queues something, and leaves it full for that
                // text.
                canDisplay = false;
                curTime = AnimeTime;
            }
        }
        // With three still waiting, time runs 1 + 3 * 0.8 = 3.4 times as fast, so the next comes
        // after about 0.22 seconds.
        curTime += frame * passive.Count * Hurry;
    }

    private async Task SendNews(string text)
    {
        if (go is null)
            return;
        var tip = EXTool.Clone(go, "tips", show: false);
        EXTool.SetRectTransformStretch(tip);
        if (tip.Find("TipText")?.GetComponent<Text>() is { } widget)
            widget.Value = text;
        await GameEngine.Current.Scheduler.Delay(Lifetime);
        if (tip.Exists())
            tip.Destroy();
    }
}
