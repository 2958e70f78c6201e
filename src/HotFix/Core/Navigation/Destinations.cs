namespace HotFix.Kestrav;

using static JumpFunction;

/// <summary>
/// How the places that "go" buttons name are opened. Whoever builds the screen of a place registers it, in the model's OnInit; until
/// then the button tells the player to come back another day.
/// </summary>
public static class Destinations
{
    /// <summary>Places that show one devil: the first that fits is taken there.</summary>
    private static readonly Dictionary<JumpTarget, Func<DevilData, bool>> FittingDevils = new()
    {
        [JumpTarget.DevilDetailBaseView] = static _ => true,
        [JumpTarget.DevilAwakeView] = static devil => devil.awakeLv < HeroAwakeConfig.LastAwakening,
        [JumpTarget.DevilFinalAwakeView] = static devil => devil.awakeLv < HeroAwakeConfig.LastAwakening && devil.item.evolv is 1 or HeroAwakeConfig.LastEvolution,
        [JumpTarget.DevilHetiView] = static devil => devil is { awakeLv: HeroAwakeConfig.LastAwakening, item.evolv: < HeroAwakeConfig.LastEvolution },
        [JumpTarget.DevilSkillUpgradView] = static devil =>
            devil.HasSkillLevels && devil.item.skilllv < HotFixMode.GameModel.GetModel<CharacterModel>().GetAwakeConfig(devil.item.evolv, devil.awakeLv)?.skillv_max,
    };

    /// <summary>Places that need nothing but the main screen.</summary>
    private static readonly Dictionary<JumpTarget, Func<Task<bool>>> Openers = new()
    {
        [JumpTarget.MainView] = Stay, [JumpTarget.None1] = Stay, [JumpTarget.None2] = Stay, [JumpTarget.None3] = Stay, [JumpTarget.None5] = Stay,
    };

    public static bool Has(JumpTarget target) => Openers.ContainsKey(target);

    /// <summary>Opens a registered place over the main screen; false when the player was led to another.</summary>
    public static Task<bool> Open(JumpTarget target) => Openers[target]();

    public static void Register(JumpTarget target, Func<Task<bool>> open) => Openers[target] = open;

    /// <summary>
    /// A place with a screen of its own. One that shows a devil or an artifact gets it as its parameter; when the player has none
    /// that fits, the panel of all of them opens instead.
    /// </summary>
    public static void Register<T>(JumpTarget target) where T : UIView
    {
        if (FittingDevils.TryGetValue(target, out var fits))
            Register(target, () => OpenFor<T>(FindDevils().Find(new(fits)), JumpTarget.DevilGrowthView));
        else if (target == JumpTarget.ArtifactWashView)
            Register(target, WashArtifact<T>);
        else
            Register(target, () => Push<T>());
    }

    /// <summary>Places inside the main screen, which hears of them by <c>PushTargetSubUI</c> with the place as the parameter.</summary>
    public static void RegisterPanels(params ReadOnlySpan<JumpTarget> targets)
    {
        foreach (var target in targets)
        {
            Register(target, () =>
            {
                ViewNews.PushTargetSubUI.Raise(null, target);
                return Task.FromResult(true);
            });
        }
    }

    /// <summary>The player's devils: those in battle by their places, then the others.</summary>
    public static List<DevilData> FindDevils()
    {
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        var inBattle = HotFixMode.GameModel.GetModel<CompoundModel>().battleHero;
        return [.. HotFixMode.GameModel.GetModel<DevilModel>().devilList
            .Where(devil => characters.CheckIsDevil(devil.id))
            .OrderBy(devil => inBattle.ContainsKey(devil.guid) ? devil.item.pos : int.MaxValue)];
    }

    private static Task<bool> Stay() => Task.FromResult(true);

    private static async Task<bool> Push<T>(params object?[] parameters) where T : UIView
    {
        await HotFixMode.UI.Push<T>(UILayer.Low, allowMulti: false, parameters);
        return true;
    }

    private static async Task<bool> OpenFor<T>(object? subject, JumpTarget otherwise) where T : UIView
    {
        if (subject is not null)
            return await Push<T>(subject);
        if (Has(otherwise))
            await Open(otherwise);
        return false;
    }

    private static async Task<bool> WashArtifact<T>() where T : UIView
    {
        var model = HotFixMode.GameModel.GetModel<ArtifactModel>();
        List<ArtifactData> artifacts = [.. model.equipList, .. model.saveList];
        if (artifacts.Count == 0)
            return await OpenFor<T>(null, JumpTarget.ArtifactEquipDepotView);
        return artifacts.Find(static artifact => artifact.config is { suit: 0, enchant: not 0 }) is { } found && await Push<T>(found);
    }
}
