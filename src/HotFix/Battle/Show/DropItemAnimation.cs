/*
 * Plays one drop in battle time, then announces its amount through ShowDropItem. OnInit stores the
 * values and loads the template, and until a clone exists OnUpdate does nothing. A landed coin, a
 * soul whose time is up, a lost object or a call from the manager leads through DestroyDropItem to
 * End, which takes the drop off the manager's list and raises the news. A drop without a template
 * or root goes straight to End.
 */
using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>One drop: a coin hops once, a soul rises. When it is over, the main screen hears what there is to be had.</summary>
public sealed class DropItemAnimation(DropItemMananger manager)
{
    private const float HorizontalSpeed = 0.3f;
    private const float VerticalSpeed = 2;
    private const float Fall = -2;
    private const float GoldPace = 3;
    private const float GroundHeight = -0.5f;
    private const float SoulSeconds = 0.45f;

    private SceneObject? dropObj;
    private DropItemAniType type;
    private DropOriType oriType;
    private double number;
    private Vector3 oriPos;
    private float speedX;
    private float tick;
    private bool isEnd;

    public async Task OnInit(DropItemAniType kind, Vector3 pos, double amount, DropOriType origin, bool fliesLeft)
    {
        (type, number, oriType) = (kind, amount, origin);
        speedX = fliesLeft ? -HorizontalSpeed : HorizontalSpeed;
        oriPos = pos + new Vector3(0, 0.5f, 0);
        var template = await LoadFlight();
        // DestroyDropItem may have run during the load and announced the drop already; OnUpdate
        // would then no longer remove a clone made here.
        if (isEnd)
            return;
        if (template is null || EXTool.GetBattleCollectorObj("BattleDrop") is not { } root)
        {
            // What can't be shown still belongs to the player.
            End(pos);
            return;
        }
        dropObj = template.Clone(root);
        dropObj.Transform.Position = pos;
    }

    public void OnUpdate()
    {
        if (isEnd || dropObj is null)
            return;
        tick += GlobalVariable.battleDeltaTime * (type == DropItemAniType.Gold ? GoldPace : 1);
        // Gold peaks at tick 1 with y = 1 and passes -0.5 near tick 2.22, about 0.74 battle
        // seconds at pace 3.
        float y = (VerticalSpeed * tick) + (Fall / 2 * tick * tick);
        if (!dropObj.Exists() || (type == DropItemAniType.Gold ? y < GroundHeight : tick >= SoulSeconds))
            DestroyDropItem();
        else if (type == DropItemAniType.Gold)
            dropObj.Transform.Position = oriPos + new Vector3(tick * speedX, y, 0);
    }

    private async Task<SceneObject?> LoadFlight()
    {
        // Other kinds have no flight, so OnInit ends them at once.
        string? name = type switch
        {
            DropItemAniType.Gold => "gold",
            DropItemAniType.LingHun => "UI_chongshengziyuan",
            _ => null,
        };
        try
        {
            return name is null ? null : await CommonEffect.Load(name);
        }
        catch (VarnokException fault)
        {
            EXDebug.LogError(fault.Message);
            return null;
        }
    }

    /// <summary>Ends the flight where it is.</summary>
    public void DestroyDropItem()
    {
        // Serves as the end place when nothing is cloned yet or the object is gone.
        var endPos = oriPos;
        if (dropObj.Exists())
        {
            endPos = dropObj.Transform.Position;
            dropObj.DestroyNow();
        }
        End(endPos);
    }

    private void End(Vector3 endPos)
    {
        isEnd = true;
        manager.RemoveDropAnimation(this);
        ViewNews.ShowDropItem.Raise(this, ((int)type, endPos, number, (int)oriType));
    }
}
