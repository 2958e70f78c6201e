namespace HotFix.Kestrav;

/// <summary>A banner for what was achieved, one text after another. It stays open and waits for the next.</summary>
[UIView("Dialog")]
public sealed class SuccessView(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private const float AnimeTime = 3.5f;

    private readonly Queue<string> success = new();
    private SceneObject? go;
    private float curTime = AnimeTime;
    private bool canDisplay;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        go = Find("Bg");
        if (!canDisplay)
            EXTool.TrySetActive(go, false);
        success.Enqueue(parameters[0]?.ToString() ?? "");
        canDisplay = true;
    }

    public void OnUpdate()
    {
        if (!canDisplay)
            return;
        curTime += GameEngine.Current.Clock.DeltaTime;
        if (curTime < AnimeTime)
            return;
        if (success.TryDequeue(out string? text))
        {
            Show(text);
            curTime = 0;
            return;
        }
        canDisplay = false;
        EXTool.TrySetActive(go, false);
        curTime = AnimeTime;
    }

    private void Show(string text)
    {
        HotFixMode.Audio.PlayUISound("achievement.wav");
        EXTool.SetText(sceneObject, "desc", text);
        // Shown anew, the banner moves in again.
        EXTool.TrySetActive(go, false);
        EXTool.TrySetActive(go, true);
    }
}
