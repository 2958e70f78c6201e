namespace Engine;

/// <summary>Spares the drawing of what lies behind its object's picture while that is opaque.</summary>
[TemplateElement("Curtain")]
public sealed class Curtain : Component, ILateUpdate
{
    private Graphic? cloth;

    /// <summary>Shows only what the curtain can hide.</summary>
    public Camera? Camera { get; set; }

    public void OnLateUpdate() => Cover(cloth is { IsRunning: true, Color.A: >= 1 });

    protected override void OnCreated() => cloth = GetComponent<Graphic>();

    protected override void OnDisabled() => Cover(false);

    private void Cover(bool covered)
    {
        if (Camera.Exists())
            Camera.Covered = covered;
    }
}
