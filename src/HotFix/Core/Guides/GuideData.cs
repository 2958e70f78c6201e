namespace HotFix.Kestrav;

/// <summary>A guide that the role hasn't finished.</summary>
public sealed class GuideData(GuideConfig config)
{
    public GuideConfig config { get; } = config;

    public int id => config.ID;
}
