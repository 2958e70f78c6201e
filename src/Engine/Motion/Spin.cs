namespace Engine;

/// <summary>Turns an object for ever, on real time: light behind a prize, a wheel that waits.</summary>
[TemplateElement("Spin")]
public sealed class Spin : Component, IUpdate
{
    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Speed { get; set; } = 12;

    public void OnUpdate() => Transform.Rotation = (Transform.Rotation + Speed * Engine.Clock.UnscaledDeltaTime) % 360;
}
