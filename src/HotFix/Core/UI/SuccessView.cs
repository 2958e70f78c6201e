namespace HotFix.Kestrav;

/// <summary>A banner for what was achieved, one text after another, when nothing else has the player's attention. It stays open and waits for the next.</summary>
[UIView("Dialog")]
public sealed class SuccessView(SceneObject sceneObject) : UIView(sceneObject), IUpdate
{
    private readonly Queue<string> success = new();
    private readonly Sky sky = HotFixMode.UI.Sky;

    /// <summary>What hangs there, and for how long still.</summary>
    private string? shown;

    private float left;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (shown is null)
            Show("Bg", false);
        success.Enqueue(parameters[0]?.ToString() ?? "");
    }

    public override void OnExit()
    {
        base.OnExit();
        sky.Leave(SkyBanner.Done);
    }

    public void OnUpdate()
    {
        bool isFree = sky.IsFree(SkyBanner.Done);
        if (shown is not null)
            left -= GameEngine.Current.Clock.DeltaTime;
        if (shown is not null && (!isFree || left <= 0))
        {
            // One that had to step aside comes back before the others.
            if (left > 0)
                PutBack(shown);
            shown = null;
            Show("Bg", false);
            sky.Leave(SkyBanner.Done);
        }
        if (shown is null && isFree && success.TryDequeue(out string? text))
            Hang(text);
    }

    private void Hang(string text)
    {
        (shown, left) = (text, ReadingTime.Of(text));
        sky.Take(SkyBanner.Done);
        HotFixMode.Audio.PlayUISound("achievement.wav");
        SetText("desc", text);
        // Shown anew, the banner moves in again.
        Show("Bg", false);
        Show("Bg", true);
    }

    private void PutBack(string text)
    {
        success.Enqueue(text);
        for (int i = 1; i < success.Count; i++)
            success.Enqueue(success.Dequeue());
    }
}
