/*
 * Fills one widget of the wheel with an icon, an amount and a factor, and turns its light to the
 * sector's own angle once, in the constructor. Show can be called again for a new row, while Hop
 * only plays a short shrink on the icon. Their tweens work on different objects, the factor's text
 * and the icon, so each method stops only its own.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>A sector of the lucky wheel: what it pays, and whether it pays double.</summary>
internal sealed class WheelSector
{
    public const int Angle = 60;

    private readonly Image icon;
    private readonly Text num;
    private readonly Text times;
    private readonly SceneObject light;
    private Tween? hop;

    public WheelSector(SceneObject widget, int index)
    {
        Widget = widget;
        icon = EXTool.GetReferceKey<Image>(widget, "object")!;
        num = EXTool.GetReferceKey<Text>(widget, "num")!;
        times = EXTool.GetReferceKey<Text>(widget, "times")!;
        light = EXTool.GetReferceKey(widget, "double")!;
        // Index 0 stays at 0, index 2 turns to 120.
        light.Transform.Rotation = Angle * index;
    }

    public SceneObject Widget { get; }

    /// <param name="doublings">Each of them doubles the reward once more.</param>
    public void Show(TurntableConfig row, int doublings)
    {
        EXTool.SetObjectIconTexture(icon, row.icon).Forget();
        string least = EXTool.GetBigLongNumber(row.number_min);
        num.Value = row.number_min == row.number_max ? least : $"{least}~{EXTool.GetBigLongNumber(row.number_max)}";
        // A swing from an earlier call is stopped and the scale put back to one, so that the next
        // swing starts from full size.
        GameEngine.Current.Tweens.Stop(times.Owner);
        times.Transform.LocalScale = Vector3.One;
        times.Owner.SetActive(doublings > 0);
        light.SetActive(doublings > 0);
        if (doublings == 0)
            return;
        times.Value = GetFactor(doublings);
        times.Transform.ScaleTo(1.2f, 0.5f).Swing();
    }

    /// <summary>
    /// 0 doublings give "x1", 3 give "x8".
    /// </summary>
    public static string GetFactor(int doublings) => "x" + Math.Pow(2, doublings).ToString(CultureInfo.InvariantCulture);

    /// <summary>The horn passes by.</summary>
    public void Hop(float height, float seconds)
    {
        // Two hops at once would both set the icon's scale, so the running one ends first.
        hop?.Stop();
        icon.Transform.LocalScale = new Vector3(height);
        hop = icon.Transform.ScaleTo(1, seconds);
    }
}
