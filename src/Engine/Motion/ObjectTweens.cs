namespace Engine;

/// <summary>Tweens that an object owns without being what they change.</summary>
public static class ObjectTweens
{
    /// <summary>Starts an empty sequence that ends with the object.</summary>
    public static Sequence Sequence(this SceneObject owner) => owner.Scene.Engine.Tweens.Add(new Sequence(owner));

    /// <summary>Hands a number on its way from one value to another to whoever wants it. Replaces no other tween.</summary>
    public static PropertyTween Animate(this SceneObject owner, float from, float to, float seconds, Action<float> change)
    {
        var property = new TweenProperty<SceneObject, float>(TweenChannels.None, _ => from, (_, value) => change(value), float.Lerp);
        return owner.Scene.Engine.Tweens.Add(new PropertyTween<SceneObject, float>(owner, owner, owner, property, to, seconds));
    }
}
