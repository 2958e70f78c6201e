namespace Engine;

/// <summary>
/// A graphic that draws triangles of its own making. <see cref="BuildMesh"/> is asked for them when the rectangle's size changed
/// or <see cref="MarkDirty"/> was called, never in a steady frame.
/// </summary>
public abstract class MeshGraphic : Graphic
{
    private readonly Mesh mesh = new();
    private Rect builtRect;
    private bool isDirty = true;

    /// <summary>The texture that the mesh shows, or null for plain colour.</summary>
    public abstract Texture? MainTexture { get; }

    /// <summary>The triangles as they are drawn, brought up to date.</summary>
    public Mesh Mesh
    {
        get
        {
            var rect = Transform.Rect;
            if (!isDirty && rect == builtRect)
                return mesh;
            isDirty = false;
            builtRect = rect;
            mesh.Clear();
            BuildMesh(mesh);
            return mesh;
        }
    }

    /// <summary>Has the mesh built anew before it is drawn next.</summary>
    public void MarkDirty() => isDirty = true;

    public override void Draw(DrawContext context)
    {
        if (MainTexture is not { IsDestroyed: true })
            context.DrawMesh(Mesh, MainTexture, Color);
    }

    /// <summary>Fills the empty mesh, in the object's local space.</summary>
    protected abstract void BuildMesh(Mesh mesh);

    protected override void OnDestroyed() => mesh.Dispose();
}
