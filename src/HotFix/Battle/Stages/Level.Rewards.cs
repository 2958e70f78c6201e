/*
 * Pays for the fallen and looks after the stage's reward box. HandleEventNotify passes every
 * RoleDie to HandleDrop before it checks isClose, so those who fall after the stage is decided
 * still pay. Start calls CreateRewardBox, whose loading runs on beside the arrival of the
 * fighters. Until it is done boxReward stays null, and OnUpdate skips it.
 */
using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>What the stage pays: gold for everybody beaten, and sometimes a chest on the way.</summary>
public sealed partial class Level
{
    private const string BoxFigure = "290001";
    private const int BoxLayer = -90;

    private static readonly Vector3 BoxPlace = new(10, 0.74f, 0);

    /// <summary>The gold that a monster drops.</summary>
    public double CalculateGoldDrop() => StageFormulas.GoldOfMonster(id, playerModel.defaultParam, GlobalVariable.goldDropReward);

    /// <summary>
    /// May be called repeatedly: without a box it does nothing. CreateRewardBox relies on this to
    /// drop an earlier box first.
    /// </summary>
    public void ClearBox()
    {
        boxReward?.End();
        boxReward = null;
    }

    /// <summary>
    /// A fallen LocalHero comes through here too, but matches neither type and drops nothing.
    /// </summary>
    private void HandleDrop(Character character)
    {
        if (character.type == CharacterType.Monster)
            Drop(character, DropItemAniType.Gold, CalculateGoldDrop(), DropOriType.Monster);
        if (character.type != CharacterType.Boss)
            return;
        // A boss pays twice.
        Drop(character, DropItemAniType.Gold, CalculateGoldDrop(), DropOriType.Monster);
        Drop(character, DropItemAniType.Gold, CalculateGoldDrop(), DropOriType.Monster);
        // Its soul only hints at what a rebirth would pay.
        if (EXTool.FunctionUnlockState(GameFunction.Rebirth) is FunctionUnlockEnum.Unlocked or FunctionUnlockEnum.UnlockEffectPlay)
            Drop(character, DropItemAniType.LingHun, 0, DropOriType.Boss);
    }

    private static void Drop(Character character, DropItemAniType kind, double amount, DropOriType origin) =>
        HotFixMode.Battle.DropItem.AddDropAnimation(kind, character.worldPos, amount, origin);

    private void CreateRewardBox()
    {
        ClearBox();
        if (m_battleStartAck.BoxItemID != 0)
            PlaceBox().Forget();
    }

    private async Task PlaceBox()
    {
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/Role/" + BoxFigure, BoxFigure + TemplateFormat.Extension);
        // The stage may have ended during the load. OnDestroy cancels closed and empties
        // BoxRewardRoot, so a box placed afterwards would stay behind in the next stage.
        if (closed.IsCancellationRequested || template is null || EXTool.GetBattleCollectorObj("BoxRewardRoot") is not { } root)
            return;
        var box = template.Clone(root);
        box.SetLayerRecursively(RenderLayers.Battle);
        box.Transform.LocalPosition = BoxPlace;
        if (box.GetComponent<Renderer>() is { } look)
            look.SortingOrder = BoxLayer;
        boxReward = new BoxReward();
        boxReward.OnInit(box, m_battleStartAck.BoxItemNum, (DropItemAniType)m_battleStartAck.BoxItemID);
    }
}
