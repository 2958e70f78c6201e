using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// A short tip that answers a touch, fades and goes by itself: on the wall between positions and board, or above the ribbon of an open
/// window, whose numbers it would cover. It answers OK when it is gone; one that a newer tip replaced never answers.
/// </summary>
[UIView("Dialog")]
public sealed class AutoTipView : UIView, IUpdate
{
    private const float FadeTime = 1;
    private const float RiseTime = 0.2f;
    private const float Rise = 40;

    /// <summary>How far a ribbon sticks out of its window.</summary>
    private const float Ribbon = 70;

    private static readonly Vector2 Margin = new(120, 52);

    private readonly Text tipText;
    private readonly Image tipImage;
    private readonly CanvasGroup group;
    private readonly Vector3 wall;
    private readonly Vector3 textShift;
    private UIManager.DialogButtonCallback? call;
    private float left;
    private bool isShowFade;
    private bool isOnWall;

    public AutoTipView(SceneObject sceneObject) : base(sceneObject)
    {
        tipText = Find<Text>("TipText");
        tipImage = Find<Image>("TPImage");
        group = sceneObject.GetOrAddComponent<CanvasGroup>();
        wall = tipImage.Transform.LocalPosition;
        textShift = tipText.Transform.LocalPosition - wall;
    }

    public override void SetCallBack(UIManager.DialogButtonCallback? call) => this.call = call;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter();
        string text = parameters[0]?.ToString() ?? "";
        // An impatient player touches again and again. The same answer needs to come only once.
        bool isRepeated = text == tipText.Value && left > 0;
        isShowFade = false;
        tipText.Value = text;
        left = ReadingTime.Of(text);
        // Replaces a fade that still runs.
        group.FadeTo(1, 0);
        group.Alpha = 1;
        tipImage.Transform.SizeDelta = new Vector2(Math.Min(tipText.PreferredWidth, tipText.Transform.Width), tipText.PreferredHeight) + Margin;
        var place = FindPlace();
        isOnWall = place == wall;
        Move(tipImage.Transform, place, isRepeated);
        Move(tipText.Transform, place + textShift, isRepeated);
    }

    public void OnUpdate()
    {
        left -= GameEngine.Current.Clock.DeltaTime;
        if (left <= FadeTime && !isShowFade)
        {
            isShowFade = true;
            // It stays readable for most of the way.
            group.FadeTo(0, FadeTime).With(Ease.In);
        }
        // A window that has opened since then lies there now.
        if (isOnWall && FindPlace() is var place && place != wall)
        {
            tipImage.Transform.LocalPosition = place;
            tipText.Transform.LocalPosition = place + textShift;
        }
        if (left > 0)
            return;
        HotFixMode.UI.CloseDialog<AutoTipView>();
        call?.Invoke(UIManager.DialogButton.OK);
    }

    public override void OnExit()
    {
        base.OnExit();
        GameEngine.Current.Tweens.Stop(tipText.Owner);
        GameEngine.Current.Tweens.Stop(tipImage.Owner);
    }

    private static void Move(Transform transform, Vector3 place, bool isThere)
    {
        transform.LocalPosition = isThere ? place : place - new Vector3(0, Rise, 0);
        transform.MoveLocal(place, RiseTime);
    }

    private Vector3 FindPlace()
    {
        if (HotFixMode.UI.FindWindow() is not { } window)
            return wall;
        float half = tipImage.Transform.Height / 2;
        float edge = sceneObject.Transform.InverseTransformPoint(window.Transform.TransformPoint(new Vector2(0, window.Transform.Rect.Top))).Y;
        return wall with { Y = Math.Min(edge + Ribbon + half, (sceneObject.Transform.Height / 2) - half) };
    }
}
