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

    /// <summary>Its own, so that a battle's dice fall alike whatever is shown of it.</summary>
    private readonly Random dice = new(0);

    private readonly DamageShowController cirtDamage = new(scaleTime: 0.1f, stopInterval: 0.7f, scaleCircleTimes: 5, scaleAfterTime: 2.1f);
    private readonly DamageShowController normalDamage = new(scaleTime: 0.12f, stopInterval: 0.3f, scaleCircleTimes: 3, scaleAfterTime: 1.3f);

    public DamageShowManager() => HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);

    /// <summary>Shows a number above a character, each a little elsewhere.</summary>
    public void CreateDamageShow(Character owner, long damage, DamageShowType type)
    {
        // A kind without a template has no numbers.
        if (EXTool.GetBattleCollectorObj(type + "DamageText") is not { } template)
            return;
        var place = HotFixMode.Camera.WorldToScreen(owner.worldPos) + new Vector2(dice.Next(-100, 100), dice.Next(150, 210));
        var number = EXTool.Clone(template, "damage", show: false);
        number.Transform.LocalPosition = new Vector3(place, 0);
        number.Transform.LocalScale = Vector3.Zero;
        if (number.GetComponent<Text>() is { } text)
            text.Value = damage.ToString(CultureInfo.InvariantCulture);
        var end = number.AddComponent<AutoDestroy>();
        (end.delayTime, end.pace) = (Lifetime, Pace.Battle);
        (type is DamageShowType.MyCirt or DamageShowType.EnemyCirt ? cirtDamage : normalDamage).AddItem(number);
    }

    public void OnUpdate()
    {
        cirtDamage.OnUpdate();
        normalDamage.OnUpdate();
    }

    public void OnDestroy() => HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.LevelEnd })
            return;
        cirtDamage.OnDestroy();
        normalDamage.OnDestroy();
    }
}
