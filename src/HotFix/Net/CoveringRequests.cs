namespace HotFix.Kestrav;

/// <summary>The requests for whose answer the whole screen is covered, so that nobody presses twice.</summary>
internal sealed class CoveringRequests
{
    /// <summary>Seconds after which an answer is lost. The slowest one takes a moment.</summary>
    private const double Patience = 8;

    private readonly List<(MessageID Answer, double Since)> waiting = [];

    public bool IsOverdue(double now) => waiting is [var oldest, ..] && now - oldest.Since > Patience;

    public void Cover(MessageID answer, double now)
    {
        waiting.Add((answer, now));
        EXTool.OpenMask();
    }

    public void Answered(MessageID id)
    {
        int asked = waiting.FindIndex(request => request.Answer == id);
        if (asked < 0)
            return;
        waiting.RemoveAt(asked);
        if (waiting.Count == 0)
            EXTool.CloseMask();
    }

    /// <summary>Their line is gone. Whoever renews it takes the cover away.</summary>
    public void Forget() => waiting.Clear();
}
