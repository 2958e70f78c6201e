namespace Engine;

/// <summary>Lets an object drift sideways; what leaves at one side comes back at the other.</summary>
[TemplateElement("Drift")]
public sealed class Drift : Component, IUpdate
{
    /// <summary>Units a second, to the right.</summary>
    public float Speed { get; set; } = 20;

    public void OnUpdate()
    {
        float reach = ((Owner.Parent?.Transform.Width ?? Screen.Width) + Transform.Width) / 2;
        var place = Transform.AnchoredPosition;
        place.X += Speed * Engine.Clock.UnscaledDeltaTime;
        if (place.X > reach)
            place.X -= 2 * reach;
        else if (place.X < -reach)
            place.X += 2 * reach;
        Transform.AnchoredPosition = place;
    }
}
