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
