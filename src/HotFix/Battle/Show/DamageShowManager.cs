using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav.Battle;

public enum DamageShowType
{
    /// <summary>Dealt by the player's side.</summary>
    MyNormal = 0,
    MyCirt = 1,

    /// <summary>Dealt by the enemies.</summary>
    EnemyNormal = 2,
    EnemyCirt = 3,
    Heal = 4,
    Count = 5,
}

/// <summary>The numbers that rise from whoever is hit or healed.</summary>
public sealed class DamageShowManager
{
    /// <summary>Battle seconds that a number is there.</summary>
    private const float Lifetime = 1.65f;

    /// <summary>The sizes of numbers, and how many times the usual one each begins at.</summary>
    private static readonly (double From, int Size)[] Sizes = [(3.5, 46), (1.8, 36), (0, 26)];

    /// <summary>Small numbers let the fight shine through.</summary>
    private const float SmallAlpha = 0.5f;

    /// <summary>How much a new number counts for what is usual.</summary>
    private const double Share = 0.1;

    /// <summary>Up to here a number stands clear of a face anyway, and above that the battle's part of the screen ends. Units of the screen.</summary>
    private const float UsualHeight = 180, Ceiling = 1640;

    /// <summary>Its own, so that a battle's dice fall alike whatever is shown of it.</summary>
    private readonly Random dice = new(0);

    /// <summary>What the numbers of each side are like in this stage.</summary>
    private readonly double[] usual = new double[2];

    private readonly DamageShowController cirtDamage = new(scaleTime: 0.1f, stopInterval: 0.7f, scaleCircleTimes: 5, scaleAfterTime: 2.1f);
    private readonly DamageShowController normalDamage = new(scaleTime: 0.12f, stopInterval: 0.3f, scaleCircleTimes: 3, scaleAfterTime: 1.3f);

    public DamageShowManager() => HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);

    /// <summary>Shows a number above a character, each a little elsewhere. What is more than usual is larger and stands in front.</summary>
    public void CreateDamageShow(Character owner, long damage, DamageShowType type)
    {
        // A kind without a template has no numbers.
        if (EXTool.GetBattleCollectorObj(type + "DamageText") is not { } template)
            return;
        int size = GetSize(damage, owner.standPoint);
        var number = EXTool.Clone(template, "damage", show: false);
        number.Transform.LocalPosition = new Vector3(PickPlace(owner), 0);
        number.Transform.LocalScale = Vector3.Zero;
        var text = number.GetComponent<Text>()!;
        text.Value = damage.ToString(CultureInfo.InvariantCulture);
        text.FontSize = size;
        if (size == Sizes[^1].Size)
        {
            text.Color = text.Color.WithAlpha(SmallAlpha);
            number.SetAsFirstSibling();
        }
        var end = number.AddComponent<AutoDestroy>();
        (end.delayTime, end.pace) = (Lifetime, Pace.Battle);
        (type is DamageShowType.MyCirt or DamageShowType.EnemyCirt ? cirtDamage : normalDamage).AddItem(number, text, Ceiling);
    }

    public void OnUpdate()
    {
        cirtDamage.OnUpdate();
        normalDamage.OnUpdate();
    }

    public void OnDestroy() => HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);

    private Vector2 PickPlace(Character owner)
    {
        var feet = HotFixMode.Camera.WorldToScreen(owner.worldPos);
        float height = HotFixMode.Camera.WorldToScreen(owner.worldPos + new Vector3(0, owner.bound.Y, 0)).Y - feet.Y;
        return feet + new Vector2(dice.Next(-100, 100), dice.Next(150, 210) + MathF.Max(0, height - UsualHeight));
    }

    private int GetSize(long damage, int side)
    {
        double value = Math.Max(1, Math.Abs((double)damage));
        ref double average = ref usual[side];
        average = average == 0 ? value : average + ((value - average) * Share);
        double share = value / average;
        return Array.Find(Sizes, size => share >= size.From).Size;
    }

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.LevelEnd })
            return;
        cirtDamage.OnDestroy();
        normalDamage.OnDestroy();
        Array.Clear(usual);
    }
}
