using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// The album's pages in a scroll view: sections with a head, in them groups under a ribbon, in them cards, five in a line. Heads and
/// ribbons stand from the start; a line's cards are made when it comes into sight. It fills the template "UI/View/Handbook/Pages".
/// </summary>
internal sealed class HandbookPages
{
    private const int CardsInLine = 5;
    private const float Gap = 17;
    private const float LineGap = 18;
    private const float Head = 78;
    private const float Ribbon = 80;
    private const float BelowGroup = 12;
    private const float BelowSection = 20;

    /// <summary>How far below the window cards are made already.</summary>
    private const float Ahead = 260;

    private readonly SceneObject page;
    private readonly SceneObject card;
    private readonly ScrollView scroll;

    /// <summary>The lines that nobody has seen yet, from top to bottom.</summary>
    private readonly Queue<(float Top, Action Make)> hidden = [];

    private float height;
    private bool isMaking;

    public HandbookPages(SceneObject page)
    {
        this.page = page;
        card = EXTool.GetReferceKey(page, "card")!;
        scroll = EXTool.GetReferceKey<ScrollView>(page, "Scroll View")!;
        foreach (string pattern in (string[])["typeItem", "item", "card"])
            EXTool.TrySetActive(EXTool.GetReferceKey(page, pattern), false);
        scroll.ValueChanged += _ => MakeCards().Forget();
    }

    /// <summary>Begins a section and returns its head.</summary>
    public SceneObject AddSection()
    {
        if (height > 0)
            height += BelowSection - LineGap;
        var head = Place(EXTool.GetReferceKey(page, "typeItem")!, 0, height);
        height += Head;
        return head;
    }

    /// <summary>Adds a group to the last section and returns its ribbon.</summary>
    /// <param name="show">Fills a new card.</param>
    public SceneObject AddGroup<T>(IEnumerable<T> entries, Action<SceneObject, T> show)
    {
        var ribbon = Place(EXTool.GetReferceKey(page, "item")!, 0, height);
        float top = height + Ribbon;
        foreach (var line in entries.Chunk(CardsInLine))
        {
            float place = top;
            hidden.Enqueue((place, () => MakeLine(line, place, show)));
            top += card.Transform.Height + LineGap;
        }
        height = top + BelowGroup;
        return ribbon;
    }

    /// <summary>Shows the pages from the top, once all groups were added.</summary>
    public void Open()
    {
        var content = scroll.Content.Transform;
        content.SizeDelta = new Vector2(content.SizeDelta.X, height);
        MakeCards().Forget();
    }

    /// <summary>Makes a line in each frame, so that none takes long.</summary>
    private async Task MakeCards()
    {
        if (isMaking)
            return;
        isMaking = true;
        while (scroll.Exists() && hidden.TryPeek(out var line) && line.Top < scroll.ContentPosition.Y + scroll.Viewport.Height + Ahead)
        {
            hidden.Dequeue().Make();
            await GameEngine.Current.Scheduler.Delay(1);
        }
        isMaking = false;
    }

    private void MakeLine<T>(T[] line, float top, Action<SceneObject, T> show)
    {
        for (int i = 0; i < line.Length; i++)
            show(Place(card, i * (card.Transform.Width + Gap), top), line[i]);
    }

    private static SceneObject Place(SceneObject pattern, float left, float top)
    {
        var copy = pattern.Clone(pattern.Parent);
        var transform = copy.Transform;
        transform.AnchoredPosition += new Vector2(left, -top - transform.OffsetMax.Y);
        copy.SetActive(true);
        return copy;
    }
}
