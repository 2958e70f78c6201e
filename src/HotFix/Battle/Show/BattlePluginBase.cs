/*
 * Keeps one bar over its character's head and shows health and magic as shares of their maximum.
 * Build has to come first: it makes the root, lets the derived class find its widgets in OnInit,
 * and sets the first shares. After that OnUpdate moves the bar and its fills each frame, while
 * UpdateCharacterPluginData only gives the fills a new goal. The root carries place and
 * visibility, and the canvas group on the cloned template below it carries the fading.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>A bar that floats above a character's head. Nothing in the battle depends on it.</summary>
public abstract class BattlePluginBase(Character ch)
{
    private const float offsetY = -0.2f;
    private const float FadeSeconds = 0.5f;
    private const float FadedAlpha = 0.1f;
    private const int HiddenMilliseconds = 1500;

    private SceneObject? root;
    private CanvasGroup? canvasGroup;
    private Vector2 place;

    /// <summary>
    /// Set by the derived class in OnInit; null where a kind has no such bar, and its updates are
    /// then skipped.
    /// </summary>
    private protected PluginRefershData? hpRefershData;
    private protected PluginRefershData? mpRefershData;

    protected Character ch { get; } = ch;

    protected SceneObject? plugObject { get; private set; }

    protected Text? BattlePos { get; set; }

    /// <summary>Whether the bar is seen.</summary>
    public bool plugActive
    {
        get => root is { IsDestroyed: false, ActiveSelf: true };
        set
        {
            if (!root.Exists() || root.ActiveSelf == value)
                return;
            // OnUpdate doesn't move a hidden bar, so without this it would appear where the
            // character was when it was last seen.
            if (value)
                SetPlugPos();
            root.SetActive(value);
        }
    }

    /// <summary>Puts the bar behind everything else on the battle's canvas.</summary>
    public void Build(SceneObject template, SceneObject canvas)
    {
        root = new SceneObject(ch.m_id.ToString(CultureInfo.InvariantCulture), canvas);
        root.SetAsFirstSibling();
        plugObject = template.Clone(root);
        EXTool.SetDefaultState(plugObject);
        root.SetLayerRecursively(RenderLayers.UI);
        canvasGroup = plugObject.GetOrAddComponent<CanvasGroup>();
        OnInit();
        // Must follow OnInit, which creates these two; before it both calls would be skipped.
        hpRefershData?.Set(GetShare(ch.hp, ch.m_MaxHp));
        mpRefershData?.Set(GetShare(ch.mp, ch.m_MaxMp));
        SetPlugPos();
    }

    public void OnUpdate()
    {
        if (!plugActive || !ch.gameObject.Exists() || ch.isDie)
            return;
        SetPlugPos();
        float seconds = GameEngine.Current.Clock.UnscaledDeltaTime;
        hpRefershData?.OnUpdate(seconds);
        mpRefershData?.OnUpdate(seconds);
    }

    public void UpdateCharacterPluginData(BattleNotifyEvent notify)
    {
        // The cast comes before the division, or 50 of 200 would give 0 instead of 0.25; a maximum
        // of 0 is kept out of the division.
        if (notify == BattleNotifyEvent.HpChangeNotify && ch.m_MaxHp > 0)
            hpRefershData?.MoveTo((float)ch.hp / ch.m_MaxHp);
        if (notify == BattleNotifyEvent.MpChangeNotify && ch.m_MaxMp > 0)
            mpRefershData?.MoveTo((float)ch.mp / ch.m_MaxMp);
    }

    /// <summary>Writes a devil's position anew.</summary>
    public virtual void UpdateCharacterPluginData() { }

    /// <summary>Lets the bar fade while a skill is shown that must be seen.</summary>
    public async Task ReleaseHide()
    {
        if (!canvasGroup.Exists())
            return;
        _ = canvasGroup.FadeTo(FadedAlpha, FadeSeconds).At(Pace.Battle);
        await HotFixMode.Character.Wait(HiddenMilliseconds, Pace.Battle);
        // The character may have lost its bar during the wait, so both objects are checked again.
        if (root.Exists() && canvasGroup.Exists())
            _ = canvasGroup.FadeTo(1, FadeSeconds).At(Pace.Battle);
    }

    public void Ondestroy()
    {
        if (root.Exists())
            root.DestroyNow();
    }

    /// <summary>Finds the kind's own widgets.</summary>
    protected abstract void OnInit();

    protected UISlicedFilledImage? FindBar(string key) => EXTool.GetReferceKey<UISlicedFilledImage>(plugObject, key);

    /// <summary>
    /// Without a maximum the bar counts as full. 30 of 120 gives 0.25, and 150 of 120 is held at 1.
    /// </summary>
    private static float GetShare(long value, long most) => most <= 0 ? 1 : Math.Clamp((float)value / most, 0, 1);

    private void SetPlugPos()
    {
        if (!root.Exists())
            return;
        var head = ch.worldPos + new Vector3(0, ch.bound.Y + offsetY, 0);
        // Screen points count from a corner, but the root's place from the middle of the canvas:
        // with a half width of 540, an X of 700 becomes 160.
        var next = HotFixMode.Camera.WorldToScreen(head) - new Vector2(GlobalVariable.screenWidthHalf, GlobalVariable.screenHeightHalf);
        // Whole units keep the thin lines still.
        next = new Vector2(MathF.Round(next.X), MathF.Round(next.Y));
        if (next == place)
            return;
        place = next;
        root.Transform.LocalPosition = new Vector3(next, 0);
    }
}
