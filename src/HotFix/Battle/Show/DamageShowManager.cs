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
    private const float SmallSize = 0.65f;

    /// <summary>From so many at once usual numbers are small, so that they can be read and the great ones stand out.</summary>
    private const int Crowd = 5;

    /// <summary>The height up to which a number stands clear of a face anyway, in units of the screen.</summary>
    private const float UsualHeight = 180;

    /// <summary>Of so many places the one with the most room is taken.</summary>
    private const int Choices = 16;

    /// <summary>Where the latest numbers appeared.</summary>
    private readonly Vector2[] taken = new Vector2[20];

    /// <summary>Its own, so that a battle's dice fall alike whatever is shown of it.</summary>
    private readonly Random dice = new(0);

    private int next;

    private readonly DamageShowController cirtDamage = new(scaleTime: 0.1f, stopInterval: 0.7f, scaleCircleTimes: 5, scaleAfterTime: 2.1f);
    private readonly DamageShowController normalDamage = new(scaleTime: 0.12f, stopInterval: 0.3f, scaleCircleTimes: 3, scaleAfterTime: 1.3f);

    public DamageShowManager() => HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);

    /// <summary>Shows a number above a character, each a little elsewhere.</summary>
    public void CreateDamageShow(Character owner, long damage, DamageShowType type, bool isSmall = false)
    {
        // A kind without a template has no numbers.
        if (EXTool.GetBattleCollectorObj(type + "DamageText") is not { } template)
            return;
        bool isCritical = type is DamageShowType.MyCirt or DamageShowType.EnemyCirt;
        isSmall |= !isCritical && normalDamage.Count >= Crowd;
        var place = FindRoom(owner);
        var number = EXTool.Clone(template, "damage", show: false);
        number.Transform.LocalPosition = new Vector3(place, 0);
        number.Transform.LocalScale = Vector3.Zero;
        if (number.GetComponent<Text>() is { } text)
        {
            text.Value = damage.ToString(CultureInfo.InvariantCulture);
            if (isSmall)
                text.FontSize *= SmallSize;
        }
        var end = number.AddComponent<AutoDestroy>();
        (end.delayTime, end.pace) = (Lifetime, Pace.Battle);
        (isCritical ? cirtDamage : normalDamage).AddItem(number);
    }

    public void OnUpdate()
    {
        cirtDamage.OnUpdate();
        normalDamage.OnUpdate();
    }

    public void OnDestroy() => HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);

    private Vector2 FindRoom(Character owner)
    {
        var feet = HotFixMode.Camera.WorldToScreen(owner.worldPos);
        float height = HotFixMode.Camera.WorldToScreen(owner.worldPos + new Vector3(0, owner.bound.Y, 0)).Y - feet.Y;
        feet.Y += MathF.Max(0, height - UsualHeight);
        Vector2 best = default;
        float most = -1;
        for (int i = 0; i < Choices; i++)
        {
            var place = feet + new Vector2(dice.Next(-100, 100), dice.Next(150, 210));
            float room = float.MaxValue;
            foreach (var other in taken)
                // Numbers are three times as wide as high, and clear of each other when they are so in one direction.
                room = MathF.Min(room, MathF.Max(MathF.Abs(other.X - place.X), 3 * MathF.Abs(other.Y - place.Y)));
            if (room > most)
                (best, most) = (place, room);
        }
        next = (next + 1) % taken.Length;
        taken[next] = best;
        return best;
    }

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.LevelEnd })
            return;
        cirtDamage.OnDestroy();
        normalDamage.OnDestroy();
    }
}
