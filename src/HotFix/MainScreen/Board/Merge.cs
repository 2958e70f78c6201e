using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>How far a merge has come.</summary>
internal enum MergeStage
{
    /// <summary>The server hasn't answered yet.</summary>
    Asked,

    /// <summary>Answered, while another pair is on its way.</summary>
    Waiting,

    /// <summary>The two slide together.</summary>
    Sliding,

    /// <summary>A devil came of it, and the panel presents him.</summary>
    Presented,
}

/// <summary>A merge that isn't over yet. Who takes part in it is out of the player's hand.</summary>
internal sealed class Merge(ulong guid1, ulong guid2)
{
    public MergeStage Stage = MergeStage.Asked;

    // The two, once the board has let go of them, and who comes of it.
    public CompoundHero? First;
    public CompoundHero? Second;
    public HeroItem? Item;
    public CompoundHero? Outcome;

    public int Reward;

    // How a pair slides, and the lights that it carries along.
    public Vector2 Middle;
    public float Speed;
    public SceneObject? Light1;
    public SceneObject? Light2;

    public bool Has(ulong guid) => guid == guid1 || guid == guid2;

    public bool Has(SceneObject figure) => figure == First?.obj || figure == Second?.obj;
}
