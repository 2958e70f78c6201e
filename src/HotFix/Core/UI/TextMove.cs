using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Lets a text that is wider than its window run from right to left after a moment, once. Its owner calls <see cref="OnUpdate"/>
/// in each frame, and <see cref="OnReset"/> to let it run again.
/// </summary>
public sealed class TextMove
{
    private const float Pause = 2;
    private const float Speed = 100;

    private Transform descRect = null!;
    private MoveState moveState = MoveState.End;
    private float time;
    private float startDescX;
    private float tmpRunDescX;

    public enum MoveState
    {
        Ready = 0,
        Running = 1,
        End = 2,
    }

    /// <param name="_textmask">The window that clips the text.</param>
    /// <param name="_descLen">How wide the whole text is.</param>
    public void OnStart(SceneObject _textmask, SceneObject _desc, float _descLen, float MaskWidth)
    {
        _textmask.GetOrAddComponent<ClipArea>();
        descRect = _desc.Transform;
        descRect.SetSize(_descLen, descRect.Height);
        startDescX = Math.Max(0, (_descLen - MaskWidth) / 2);
        Begin(MoveState.Ready);
    }

    public void OnUpdate()
    {
        if (moveState == MoveState.End)
            return;
        float frame = GameEngine.Current.Clock.DeltaTime;
        if (moveState == MoveState.Ready)
        {
            if (time < Pause)
                time += frame;
            if (time < Pause)
                return;
            moveState = MoveState.Running;
        }
        Place(Math.Max(-startDescX, tmpRunDescX - Speed * frame));
        if (tmpRunDescX <= -startDescX)
            moveState = MoveState.End;
    }

    /// <summary>Starts again if the text has run to its end.</summary>
    public void OnReset()
    {
        if (moveState == MoveState.End && descRect is not null)
            Begin(MoveState.Ready);
    }

    public void OnDestroy()
    {
        if (descRect is not null)
            Begin(MoveState.End);
    }

    private void Begin(MoveState state)
    {
        moveState = state;
        time = 0;
        Place(startDescX);
    }

    private void Place(float x)
    {
        tmpRunDescX = x;
        descRect.AnchoredPosition = new Vector2(x, 0);
    }
}
