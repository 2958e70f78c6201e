namespace HotFix.Kestrav;

/// <summary>A figure of the merge board.</summary>
public sealed class CompoundHero
{
    public ulong guid;
    public int heroId;
    public required SceneObject obj;
    public DevilData? devilData;

    public FigureMotion Motion => obj.GetOrAddComponent<FigureMotion>();
}
