using System.Numerics;

namespace Engine;

/// <summary>Something that draws itself. It takes the order of the canvas it lies in unless it has one of its own.</summary>
public abstract class Renderer : Component
{
    private int? sortingOrder;
    private int? sortingLayer;

    /// <summary>An order of its own among all that is drawn, or null for that of the canvas around it.</summary>
    public int? SortingOrder
    {
        get => sortingOrder;
        set
        {
            if (sortingOrder == value)
                return;
            sortingOrder = value;
            Owner?.Scene.MarkStructureChanged();
        }
    }

    public int? SortingLayer
    {
        get => sortingLayer;
        set
        {
            if (sortingLayer == value)
                return;
            sortingLayer = value;
            Owner?.Scene.MarkStructureChanged();
        }
    }

    /// <summary>Multiplies what is drawn.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>What lies outside this area of the world isn't drawn; null for no limit.</summary>
    [RuntimeState]
    public Rect? WorldClip { get; set; }

    /// <summary>For how long it has looked the same.</summary>
    internal Stillness Stillness { get; } = new();

    /// <summary>Draws in the object's local space; the context is already placed there. Must not allocate in a steady frame.</summary>
    public abstract void Draw(DrawContext context);

    /// <summary>What it covers, in local space, so that things off the screen can be left out; null when unknown.</summary>
    public virtual Rect? GetBounds() => null;

    /// <summary>Unpacks what it shows beside the frames, because it is about to be seen with so many pixels for a unit of the screen.</summary>
    internal virtual Task UnpackPictures(float scale) => Task.CompletedTask;

    protected override void OnEnabled() => Owner.Scene.MarkStructureChanged();

    protected override void OnDisabled() => Owner.Scene.MarkStructureChanged();
}

/// <summary>A renderer that fills its object's rectangle and can be touched.</summary>
public abstract class Graphic : Renderer
{
    /// <summary>When off, touches go through it.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>Whether a touch at that point of the local space meets the graphic.</summary>
    public virtual bool HitTest(Vector2 local) => Transform.Rect.Contains(local);

    public override Rect? GetBounds() => Transform.Rect;
}
