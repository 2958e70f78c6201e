using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// Lends copies of a template and hides those that come back until they are wanted again. The template itself stays hidden and
/// untouched, so that a new copy never shows what an old one was filled with.
/// </summary>
internal sealed class CellPool
{
    private readonly Stack<SceneObject> hidden = new();
    private readonly SceneObject template;
    private readonly SceneObject parent;

    public CellPool(SceneObject template, SceneObject parent)
    {
        this.template = template;
        this.parent = parent;
        template.SetActive(false);
    }

    public SceneObject Take(string name)
    {
        if (!hidden.TryPop(out var cell))
            cell = template.Clone(parent);
        cell.Name = name;
        cell.Transform.LocalScale = Vector3.One;
        cell.SetActive(true);
        return cell;
    }

    public void Return(SceneObject? cell)
    {
        if (!cell.Exists())
            return;
        cell.SetActive(false);
        hidden.Push(cell);
    }
}
