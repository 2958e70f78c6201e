/*
 * Makes, updates and removes the bars as the battle's events ask for it. The constructor
 * subscribes to battle and view news, and OnClose unsubscribes and destroys what is left. A change
 * of health or magic reaches UpdatePluginData, which shows the bar and passes the change on, or
 * removes it when no health is left. CreateBattlePlugin loads its template asynchronously, so it
 * checks the state again after the wait.
 */
namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>
/// The names are part of asset file names: CreateBattlePlugin builds the template's name from them,
/// so a renamed value looks for another file.
/// </summary>
public enum BattlePluginType
{
    None = 0,
    Hp = 1,
    Complex = 2,
}

/// <summary>The bars above the heads of a battle's characters, one for each at most.</summary>
public sealed class BattlePluginManager : GameFrameworkModule, IUpdate
{
    private const string Folder = "Assets/Game/Bundle/Template/UI/BattlePlugin";

    /// <summary>Whoever casts this skill lets his bar fade.</summary>
    private const int HidingSkill = 403005;

    /// <summary>
    /// Finds a bar by its character, while the list below is for walking through them. Both hold
    /// the same bars, so whatever adds or removes one must change both.
    /// </summary>
    private readonly Dictionary<Character, BattlePluginBase> chBattlePluginDic = [];
    private readonly List<BattlePluginBase> shown = [];
    private bool isClose;

    public BattlePluginManager()
    {
        HotFixMode.Event.AddListener<BattleEventArg>(HandleBattleNotify);
        HotFixMode.Event.AddListener<UINotifyEventArg>(HandleViewNotify);
    }

    public static bool ChIsDie(Character? character) => character is null || !character.gameObject.Exists() || character.isDie;

    /// <summary>Makes a character's bar; null when it can't have one, or has one already.</summary>
    /// <param name="initStates">Whether it is seen before anything happens to the character.</param>
    public async Task<BattlePluginBase?> CreateBattlePlugin(Character? ch, BattlePluginType type, bool initStates)
    {
        if (isClose || ch is null || type is not (BattlePluginType.Hp or BattlePluginType.Complex))
            return null;
        // Two calls for one character can wait here together. The first to go on adds its bar; the
        // second then finds the key and returns null, where Add would have thrown.
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(Folder, type + TemplateFormat.Extension);
        // Who fell while it was loading needs none any more.
        if (template is null || isClose || ChIsDie(ch) || chBattlePluginDic.ContainsKey(ch) || EXTool.GetBattleCollectorObj("Canvas") is not { } canvas)
            return null;
        BattlePluginBase bar = type == BattlePluginType.Complex ? new ComplexPlugin(ch) : new HpPlugin(ch);
        bar.Build(template, canvas);
        bar.plugActive = initStates;
        chBattlePluginDic.Add(ch, bar);
        shown.Add(bar);
        return bar;
    }

    public void OnUpdate()
    {
        // Counts by index, because a foreach would throw if a bar were removed during the walk.
        for (int i = 0; i < shown.Count; i++)
            shown[i].OnUpdate();
    }

    public void UpdatePluginData(Character ch, BattleNotifyEvent notify)
    {
        if (!chBattlePluginDic.TryGetValue(ch, out var bar))
            return;
        // Doesn't wait for DestroyCharacter; when that comes later, Remove finds nothing and
        // returns.
        if (ch.hp <= 0)
        {
            Remove(ch);
            return;
        }
        // A bar made with initStates false comes into sight here, at the first change.
        bar.plugActive = true;
        bar.UpdateCharacterPluginData(notify);
    }

    public override void OnClose()
    {
        // Stays set, so that a template which arrives after closing makes no bar that nobody would
        // destroy.
        isClose = true;
        foreach (var bar in shown)
            bar.Ondestroy();
        shown.Clear();
        chBattlePluginDic.Clear();
        HotFixMode.Event.RemoveListener<BattleEventArg>(HandleBattleNotify);
        HotFixMode.Event.RemoveListener<UINotifyEventArg>(HandleViewNotify);
    }

    private void Remove(Character ch)
    {
        if (!chBattlePluginDic.Remove(ch, out var bar))
            return;
        shown.Remove(bar);
        bar.Ondestroy();
    }

    private void HandleBattleNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg { param: Character ch } news)
            return;
        if (news.notifyEvnet == BattleNotifyEvent.DestroyCharacter)
            Remove(ch);
        else if (news.notifyEvnet is BattleNotifyEvent.HpChangeNotify or BattleNotifyEvent.MpChangeNotify)
            UpdatePluginData(ch, news.notifyEvnet);
    }

    private void HandleViewNotify(object? sender, IEventArgs? args)
    {
        if (args is not UINotifyEventArg news)
            return;
        // Two placed devils changed places when the moved one came from a position.
        if (ViewNews.AddBattlePlace.TryRead(news, out var placing) && placing is { Before: not 0, Position: not 0 })
            foreach (var bar in shown)
                bar.UpdateCharacterPluginData();
        // Only the caster's own bar fades, and the handler doesn't wait for it to come back.
        if (news.notifyEvnet == UINotifyEventArg.UINotifyEvent.TriggerSkill && sender is Skill { config.ID: HidingSkill } skill
            && chBattlePluginDic.TryGetValue(skill.owner, out var casters))
            casters.ReleaseHide().Forget();
    }
}
