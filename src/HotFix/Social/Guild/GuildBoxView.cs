/*
 * Shows the guild chest at its present level and at the next, with the members' contributions
 * below. The chests are filled once, in the constructor, from the model's boxConfigs. The members
 * are requested on entering, and when GuildMemberList reports them, the scroll view is told their
 * number and FillRow reads each row from guildModel.members.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the chest holds this week and would hold a level higher, and who has put something in.</summary>
[UIView("Guild")]
public sealed class GuildBoxView : UIView
{
    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly UICircularScrollView scrollView;

    public GuildBoxView(SceneObject sceneObject) : base(sceneObject)
    {
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillRow);
        // Nothing needs to hold the FoldOut: the click handlers it sets on the button and the mask
        // keep it alive.
        _ = new FoldOut(Find("Explainbtn")!, Find("next")!, Find("Mask")!);
        ShowChest("title", "Grid", guildModel.BoxLevel);
        // At the highest level that same chest is shown again: if the table ends at 10, level 10
        // asks for 10 and not for 11, which has no entry.
        ShowChest("nextTitle", "nextGrid", Math.Min(guildModel.BoxLevel + 1, guildModel.boxConfigs.Keys.Max()));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        guildModel.SendMemberList(guildModel.curGuildId);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.GuildMemberList:
                scrollView.ShowList(guildModel.members.Count, Expansion: true);
                break;
            // The answer may have been lost with the line.
            case UINotifyEvent.ConnectRoleSuccess:
                guildModel.SendMemberList(guildModel.curGuildId);
                break;
        }
    }

    private void ShowChest(string title, string grid, int level)
    {
        SetText(title, EXTool.Format("Guild_Title_26", level));
        // The level must have an entry in boxConfigs, or this throws.
        var chest = guildModel.boxConfigs[level];
        var template = EXTool.GetReferceKey(Find(grid), "item")!;
        // Ids and amounts belong together by position.
        foreach (var (slot, (item, amount)) in chest.box_object_ids.Zip(chest.box_object_amounts).Index())
        {
            // An id of 0 is an empty slot, but it still counts: ids 5, 0, 7 give cells numbered 1
            // and 3.
            if (item == 0)
                continue;
            var cell = EXTool.Clone(template, slot + 1, show: false);
            EXTool.ShowActRewardItem(cell, new ItemData { ItemID = item, ItemNum = amount });
            // The item is a new variable in each round, so every cell explains its own.
            OnClick(cell, () => EXTool.PushItemExplainView(item, isCurrencyShowView: false));
        }
    }

    private void FillRow(SceneObject row, int index)
    {
        var member = guildModel.members[index];
        // The player's own row gets a different background.
        row.GetComponent<Image>()!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, member.roleid == playerModel.roleId ? "row_self" : "row");
        EXTool.SetText(row, "name", FormattableString.Invariant($"Lv.{member.level}{member.name}"));
        EXTool.SetText(row, "Contribute", member.boxexp.ToString(CultureInfo.InvariantCulture));
        EXTool.SetText(row, "CombaliPower", EXTool.Format("Guild_Title_28", EXTool.GetBigLongNumber(member.fightvalue)));
    }
}
