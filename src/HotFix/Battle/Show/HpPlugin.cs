/*
 * Connects a health bar's fill and floor to the data that moves them, and widens a boss's bar to
 * his width on the screen.
 */
using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>Health alone. A broad enemy has a longer bar.</summary>
public sealed class HpPlugin(Character ch) : BattlePluginBase(ch)
{
    private const float Longest = 200;

    protected override void OnInit()
    {
        if (FindBar("hpfill") is { } fill && FindBar("hpfloor") is { } floor)
            hpRefershData = new PluginRefershData(fill, floor);
        if (ch.type != CharacterType.Boss || plugObject is not { } bar)
            return;
        float width = HotFixMode.Camera.WorldToScreen(new Vector3(ch.bound, 0)).X - HotFixMode.Camera.WorldToScreen(Vector3.Zero).X;
        // The bar never gets narrower than it was, and that width must not exceed Longest, or
        // Math.Clamp throws.
        bar.Transform.SetSize(Math.Clamp(width, bar.Transform.Width, Longest), bar.Transform.Height);
    }
}
