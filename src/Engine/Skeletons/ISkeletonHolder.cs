namespace Engine;

/// <summary>A component that shows a skeleton: <see cref="SkeletonAnimation"/> in the world, <see cref="SkeletonGraphic"/> in views.</summary>
public interface ISkeletonHolder
{
    /// <summary>The figure; setting another one starts it anew.</summary>
    SkeletonData? Data { get; set; }

    /// <summary>Plays the figure's clips; null without a figure.</summary>
    SkeletonPlayer? Player { get; }

    /// <summary>A frozen figure keeps its pose; its clips wait.</summary>
    bool Frozen { get; set; }

    /// <summary>
    /// For figures that mostly stand and breathe, above all for many of a kind: while one repeats a single clip, it is shown from
    /// pictures that all of its kind and size share, at a fraction of the cost. Whatever else it does is drawn from its parts as ever.
    /// </summary>
    bool FromPictures { get; set; }
}
