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
}
