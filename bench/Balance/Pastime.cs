using LocalServer;

namespace Bench.Balance;

/// <summary>
/// One thing that the player does again and again. To teach the player something new, write a class like those in the folder
/// Pastimes, and name it in <see cref="Player.Pastimes"/>.
/// </summary>
internal abstract class Pastime
{
    /// <summary>Seconds from one time to the next.</summary>
    public virtual int Every => 60;

    /// <summary>Seconds until a newcomer comes back to it by himself; 0 for never.</summary>
    public virtual int EveryForNewcomer => Math.Max(Every, 60);

    /// <summary>What tasks may ask for. A newcomer who is asked for it does it soon.</summary>
    public virtual TaskCondition Fulfils => 0;

    /// <summary>The <see cref="GameFunction"/> that must be open; 0 for none.</summary>
    public virtual int Function => 0;

    public abstract void Do(Player me);
}
