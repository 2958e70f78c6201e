using System.Numerics;

namespace GameFramework.Kestrav;

public enum e_Direction
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>One entry of a recycled list: where it stands in the content, and the cell that shows it while it can be seen.</summary>
public record struct CellInfo(Vector3 pos, SceneObject? obj);
