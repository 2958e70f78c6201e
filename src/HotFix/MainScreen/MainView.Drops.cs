/*
 * Turns news of a drop into copies of a template that fly to an icon, and pays the player when
 * they arrive. HandleAmountNotify leads to ShowDropItemAnimation, which fills dropItemShowList;
 * UpdateDrops moves the flights on and hands finished ones to OnFlyFinished, while LandDrops ends
 * the rest early. Payment goes through Credit on all these ways. LoadAmounts brings the icons that
 * ordinary drops aim at.
 */
using System.Numerics;

namespace HotFix.Kestrav;

using static MainView.DropItemFlyShow;

/// <summary>What falls in the fight flies to the player's amounts, and is his when it lands there.</summary>
public sealed partial class MainView
{
    private readonly List<DropItemFlyShow> dropItemShowList = [];
    private UIComponent? amounts;

    private async Task LoadAmounts()
    {
        amounts = await LoadUIComponent(UIComponentEnum.GoodsCom, Find("middle")!);
        foreach (string bar in UIGoodsComponent.Bars)
            OnClick(EXTool.GetReferceKey(amounts?.sceneObject, bar), OnClickCurrencyShow);
    }

    private void HandleAmountNotify(UINotifyEventArg news)
    {
        // Item and origin are cast by value. A number that DropItemAniType doesn't name finds no
        // template and goes to Credit without a flight.
        if (ViewNews.ShowDropItem.TryRead(news, out var drop))
            ShowDropItemAnimation((DropItemAniType)drop.Item, drop.Place, drop.Number, (DropOriType)drop.Origin);
    }

    /// <summary>Lets everything that flies land at once.</summary>
    public void LandDrops()
    {
        foreach (var flight in dropItemShowList)
        {
            flight.End();
            Credit(flight.droptype, flight.number, flight.oriType);
        }
        dropItemShowList.Clear();
    }

    private void UpdateDrops()
    {
        // Runs from the back because RemoveAt moves later entries down: of flights 0, 1 and 2,
        // taking out 1 puts 2 in its place, and 2 has had its turn. The flight leaves the list
        // before it is paid, so LandDrops can't pay it again.
        for (int i = dropItemShowList.Count - 1; i >= 0; i--)
        {
            var flight = dropItemShowList[i];
            if (!flight.OnUpdate())
                continue;
            dropItemShowList.RemoveAt(i);
            OnFlyFinished(flight);
        }
    }

    private void ShowDropItemAnimation(DropItemAniType type, Vector3 place, double number, DropOriType oriType)
    {
        bool isBossSoul = type == DropItemAniType.LingHun && oriType == DropOriType.Boss;
        string? flyer = type switch
        {
            DropItemAniType.Gold => "GoldDropItem",
            DropItemAniType.LingHun => isBossSoul ? "UI_Effect_objtrail" : "LingHunDropItem",
            DropItemAniType.MoNeng => "MoNengDropItem",
            DropItemAniType.ZhuanShi => "ZhuanShiDropItem",
            _ => null,
        };
        if (flyer is null || FindTarget(type, isBossSoul) is not { } target)
        {
            // What can't fly still belongs to the player.
            Credit(type, number, oriType);
            return;
        }
        var start = ToScreen(place);
        if (!isBossSoul)
        {
            Launch(flyer, start, target, DropFlyAniType.Line);
            return;
        }
        // The three start at x -20, 0 and +20 and take the flight ways 0, 1 and 2. All carry the
        // full number, but Credit pays nothing for a boss, so it isn't tripled.
        for (int i = 0; i < 3; i++)
            Launch(flyer, start + new Vector2(20 * i - 20, 0), target, (DropFlyAniType)i);

        void Launch(string template, Vector2 from, Vector2 to, DropFlyAniType way)
        {
            var copy = EXTool.Clone(Find(template)!, template, show: false);
            copy.Transform.LocalPosition = new Vector3(from, 0);
            dropItemShowList.Add(new DropItemFlyShow(copy, to, type, oriType, number, way));
        }
    }

    /// <summary>
    /// Null makes the caller credit at once. The default arm stands for ZhuanShi alone, as types
    /// without a template are turned away before this is called.
    /// </summary>
    private Vector2? FindTarget(DropItemAniType type, bool isBossSoul)
    {
        var icon = isBossSoul ? Find("chongsheng") : EXTool.GetReferceKey(amounts?.sceneObject, type switch
        {
            DropItemAniType.Gold => "GoldIcon",
            DropItemAniType.LingHun => "LingHunIcon",
            DropItemAniType.MoNeng => "MoNengIcon",
            _ => "ZhuanShiIcon",
        });
        return icon is null ? null : icon.Transform.TransformPoint(icon.Transform.Rect.Center);
    }

    /// <summary>From the battle's ground to the view's units.</summary>
    private static Vector2 ToScreen(Vector3 place) =>
        EXTool.GetBattleCollectorObj("Camera")?.GetComponent<Camera>() is { } camera ? camera.WorldToScreen(place) * screenRatio : Vector2.Zero;

    private void OnFlyFinished(DropItemFlyShow item)
    {
        // Once isReborn is set, finished flights end without sound or pay. Credit asks again
        // because LandDrops and drops that can't fly reach it directly.
        if (isReborn)
            return;
        if (item.oriType == DropOriType.Boss)
            ShowChongShengAddNum();
        Credit(item.droptype, item.number, item.oriType);
        HotFixMode.Audio.PlayUISound("zhuxianjiangli.wav");
    }

    /// <summary>A chest has paid already, and a boss's soul is only a hint.</summary>
    private void Credit(DropItemAniType type, double number, DropOriType oriType)
    {
        // The cast needs the drop types to have the same values as their coins in CoinEnum.
        if (!isReborn && oriType is not (DropOriType.Boss or DropOriType.Box))
            playerModel.ChangeCoinNmber((CoinEnum)type, number, oriType);
    }
}
