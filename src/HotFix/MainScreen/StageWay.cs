using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The ten stages up to a boss, as tiles that are polished until somebody has been there. A devil hops along them.</summary>
internal sealed class StageWay(SceneObject way)
{
    public const int Tiles = 10;

    /// <summary>How long one hop takes.</summary>
    public const float HopTime = 0.24f;

    private const float CrouchTime = 0.08f;
    private const float Step = 100;
    private const float Ground = -41;
    private const float ThroneHeight = 64;

    private readonly SceneObject walker = EXTool.GetReferceKey(way, "walker")!;
    private readonly SceneObject figure = EXTool.GetReferceKey(way, "devil")!;

    /// <summary>The tile of a stage, from 0 to the throne.</summary>
    public static int TileOf(int stage) => (stage - 1) % Tiles;

    /// <summary>Puts a devil on a tile; on -1 he still stands before the first. Everything up to there has footprints.</summary>
    public void Show(string devil, int tile)
    {
        EXTool.LoadSkeletonIcon(figure, devil);
        figure.Transform.LocalScale = Vector3.One;
        walker.Transform.LocalPosition = PlaceOf(tile);
        Mark(tile);
    }

    /// <summary>Lets him crouch and hop from one tile to another, and leave footprints on all between them.</summary>
    public Sequence Hop(int from, int to)
    {
        var (start, end) = (PlaceOf(from), PlaceOf(to));
        float height = Math.Min(46 + 18 * (to - from - 1), 110);
        return walker.Sequence()
            .Append(figure.Transform.ScaleTo(new Vector3(1.16f, 0.8f, 1), CrouchTime))
            .Append(figure.Transform.ScaleTo(new Vector3(0.9f, 1.14f, 1), CrouchTime))
            .Join(walker.Animate(0, 1, HopTime, part =>
            {
                // The shadow stays on the ground.
                walker.Transform.LocalPosition = Vector3.Lerp(start, end, part);
                figure.Transform.LocalPosition = new Vector3(0, 4 * height * part * (1 - part), 0);
            }).With(Ease.Linear))
            .Call(() => Mark(to))
            .Append(figure.Transform.ScaleTo(new Vector3(1.22f, 0.76f, 1), 0.05f))
            .Append(figure.Transform.ScaleTo(new Vector3(0.94f, 1.06f, 1), 0.1f))
            .Append(figure.Transform.ScaleTo(1, CrouchTime));
    }

    private static Vector3 PlaceOf(int tile) => new((tile + 0.5f - Tiles / 2f) * Step - 4, tile == Tiles - 1 ? Ground + ThroneHeight : Ground, 0);

    private void Mark(int last)
    {
        var tiles = way.Find("tiles")!;
        for (int i = 0; i < Tiles; i++)
            EXTool.TrySetActive(tiles.GetChild(i).Find("done"), i <= last);
    }
}
