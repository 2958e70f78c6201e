using SkiaSharp;

namespace Engine;

/// <summary>
/// A surface that keeps what stands still as finished pictures: where the processor draws, copying them costs a tenth of drawing
/// everything anew. The scene is handed over from back to front, in turns of what moves and what doesn't.
/// </summary>
public interface IStillKeeper
{
    /// <summary>What comes next is drawn here. It is another one after each <see cref="ShowStill"/> and <see cref="EndStill"/>.</summary>
    SKCanvas Canvas { get; }

    /// <summary>
    /// Shows something that always looks the same for the same <paramref name="look"/>. When it is new, the answer is false, and it is to
    /// be drawn on the canvas now, up to <see cref="EndStill"/>.
    /// </summary>
    /// <param name="look">a digest of everything in it</param>
    /// <param name="area">the pixels that it covers</param>
    bool ShowStill(ulong look, SKRectI area);

    void EndStill();
}
