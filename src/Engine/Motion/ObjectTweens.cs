namespace Engine;

/// <summary>Tweens that an object owns without being what they change.</summary>
public static class ObjectTweens
{
    /// <summary>Starts an empty sequence that ends with the object.</summary>
    public static Sequence Sequence(this SceneObject owner) => owner.Scene.Engine.Tweens.Add(new Sequence(owner));

    /// <summary>
    /// Shakes the object up and down around the height 0: first up by <paramref name="height"/>, then down and up that many times,
    /// each time lower by <paramref name="damping"/> and quicker by <paramref name="hastening"/> seconds, and back.
    /// </summary>
    public static Sequence Shake(this SceneObject target, int times, float seconds, float height, float damping, float hastening)
    {
        var transform = target.Transform;
        var sequence = target.Sequence().Append(transform.MoveLocalY(height, seconds / 2));
        for (int i = 0; i < times; i++)
        {
            height = height < damping ? 10 : height - damping;
            seconds = seconds < hastening ? 0.001f : seconds - hastening;
            sequence.Append(transform.MoveLocalY(-height, seconds)).Append(transform.MoveLocalY(height, seconds));
        }
        return sequence.Append(transform.MoveLocalY(0, seconds / 2));
    }

    /// <summary>Hands a number on its way from one value to another to whoever wants it. Replaces no other tween.</summary>
    public static PropertyTween Animate(this SceneObject owner, float from, float to, float seconds, Action<float> change)
    {
        var property = new TweenProperty<SceneObject, float>(TweenChannels.None, _ => from, (_, value) => change(value), float.Lerp);
        return owner.Scene.Engine.Tweens.Add(new PropertyTween<SceneObject, float>(owner, owner, owner, property, to, seconds));
    }
}
