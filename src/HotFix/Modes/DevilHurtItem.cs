using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>A devil in the ranking of damage. His name, bar and number slide from place to place; the plates stay.</summary>
public sealed class DevilHurtItem(SceneObject go, ulong guid, int place)
{
    private const float SlideSeconds = 0.5f;

    private int m_index = place;

    public SceneObject go { get; } = go;

    public ulong guid { get; } = guid;

    /// <summary>What he has done in this fight so far.</summary>
    public double hurt;

    /// <summary>Where each place is; null until all of them are known.</summary>
    public List<Vector2>? savePosList;

    /// <summary>His place from 0 on. A new one lets him slide there.</summary>
    public int index
    {
        get => m_index;
        set
        {
            if (value != m_index && savePosList is not null)
            {
                go.Transform.MoveLocalY(savePosList[value].Y, SlideSeconds);
                WritePlace(value);
            }
            m_index = value;
        }
    }

    internal void WritePlace(int place) => EXTool.SetText(go, "Index", EXTool.Format("Magic_Vally_34", place + 1));
}
