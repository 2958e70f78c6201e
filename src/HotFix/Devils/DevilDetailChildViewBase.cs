namespace HotFix.Kestrav;

/// <summary>A tab of a devil's window. It is entered once with its panel and the devil, and shown again with the devil alone.</summary>
public abstract class DevilDetailChildViewBase
{
    protected readonly SkillModel skillModel = HotFixMode.GameModel.GetModel<SkillModel>();
    protected readonly CharacterModel characterModel = HotFixMode.GameModel.GetModel<CharacterModel>();

    public SceneObject gameObject { get; private set; } = null!;

    public DevilData devilData { get; private set; } = null!;

    /// <summary>True from the first entry on.</summary>
    public bool isInited { get; private set; }

    public virtual void OnEnter(params object?[] param)
    {
        isInited = true;
        gameObject = (SceneObject)param[0]!;
        devilData = (DevilData)param[1]!;
    }

    public virtual void OnRefresh(params object?[] param) => devilData = (DevilData)param[0]!;
}
