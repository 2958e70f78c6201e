namespace HotFix.Kestrav;

/// <summary>What the two popups about the last week have in common: a division, up to three rewards and a word of thanks.</summary>
public abstract class ArenaCongratulation : UIView
{
    private const int Slots = 3;

    protected ArenaCongratulation(SceneObject sceneObject) : base(sceneObject)
    {
        info = Find("info")!;
        ArenaWidgets.ShowSprite(sceneObject, "congraIcon", LocalizationSprite.LoadSprite("gongxi"));
    }

    protected SceneObject info { get; }

    protected ArenaModel arenaModel { get; } = HotFixMode.GameModel.GetModel<ArenaModel>();

    protected Msg_ArenaOpenAck arenaOpenData => arenaModel.arenaOpenData ?? new Msg_ArenaOpenAck();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Init();
        openWithAni(OpenAnimationEnum.Scale);
    }

    protected abstract void Init();

    protected void ShowRewards(IReadOnlyList<ObjectItem> items)
    {
        for (int i = 0; i < Slots; i++)
            ArenaWidgets.ShowReward(EXTool.GetReferceKey(info, FormattableString.Invariant($"{i}")), items.ElementAtOrDefault(i)?.objectId ?? 0, items.ElementAtOrDefault(i)?.count ?? 0);
    }
}

/// <summary>The player has moved up into another division.</summary>
[UIView("Arena")]
public sealed class ArenaPromotionView(SceneObject sceneObject) : ArenaCongratulation(sceneObject)
{
    protected override void Init()
    {
        uint grade = arenaOpenData.grade;
        ArenaWidgets.ShowDivision(info, grade);
        if (arenaModel.arenaLevelList.Find(row => row.level + 1 == grade) is { } left)
            ShowRewards([.. left.promotion_object_ids.Zip(left.promotion_object_amounts, static (id, count) => new ObjectItem { objectId = id, count = count })]);
    }
}

/// <summary>How the last week ended, and what it paid.</summary>
[UIView("Arena")]
public sealed class ArenaLastWeekRecordView(SceneObject sceneObject) : ArenaCongratulation(sceneObject)
{
    protected override void Init()
    {
        var data = arenaOpenData;
        ArenaWidgets.ShowDivision(info, data.lastgrade);
        EXTool.SetText(info, "tips", EXTool.Format("Arena_Desc45", ArenaWidgets.GetLevelName(data.lastgrade), data.lastrank));
        ShowRewards(HotFixMode.GameModel.GetModel<PlayerModel>().GetRankReward(
            (int)data.lastgrade, (int)data.lastrank, data.lastrank / (float)Math.Max(1, data.lastnum)));
    }
}
