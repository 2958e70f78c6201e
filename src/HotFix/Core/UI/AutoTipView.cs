using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>A short tip that rises, fades and goes by itself. It answers OK when it is gone; one that a newer tip replaced never answers.</summary>
[UIView("Dialog")]
public sealed class AutoTipView : UIView, IUpdate
{
    private const float FadeStart = 1;
    private const float Lifetime = 2;
    private const float RiseTime = 0.6f;
    private static readonly Vector3 Rise = new(0, 200, 0);
    private static readonly Vector2 Margin = new(120, 52);

    private readonly Text tipText;
    private readonly Image tipImage;
    private readonly CanvasGroup group;
    private UIManager.DialogButtonCallback? call;
    private float time;
    private bool isShowFade;

    public AutoTipView(SceneObject sceneObject) : base(sceneObject)
    {
        tipText = Find<Text>("TipText");
        tipImage = Find<Image>("TPImage");
        group = sceneObject.GetOrAddComponent<CanvasGroup>();
    }

    public override void SetCallBack(UIManager.DialogButtonCallback? call) => this.call = call;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter();
        time = 0;
        isShowFade = false;
        tipText.Value = parameters[0]?.ToString() ?? "";
        // Replaces a fade that still runs.
        group.FadeTo(1, 0);
        group.Alpha = 1;
        tipImage.Transform.SizeDelta = new Vector2(Math.Min(tipText.PreferredWidth, tipText.Transform.Width), tipText.PreferredHeight) + Margin;
        Move(tipImage.Transform);
        Move(tipText.Transform);
    }

    public void OnUpdate()
    {
        time += GameEngine.Current.Clock.DeltaTime;
        if (time >= FadeStart && !isShowFade)
        {
            isShowFade = true;
            // It stays readable for most of the way.
            group.FadeTo(0, Lifetime - FadeStart).With(Ease.In);
        }
        if (time <= Lifetime)
            return;
        HotFixMode.UI.CloseDialog<AutoTipView>();
        call?.Invoke(UIManager.DialogButton.OK);
    }

    public override void OnExit()
    {
        base.OnExit();
        Reset(tipText.Transform);
        Reset(tipImage.Transform);
    }

    private static void Move(Transform transform) => transform.MoveLocal(transform.LocalPosition + Rise, RiseTime);

    private static void Reset(Transform transform)
    {
        GameEngine.Current.Tweens.Stop(transform.Owner);
        transform.LocalPosition = Vector3.Zero;
    }
}
