namespace HotFix.Kestrav;

/// <summary>
/// Presents a devil who has just come: something opens with him in it, he lands on his stand, his panel tells who he is, and at last the
/// button welcomes him. It plays the template "UI/Common/DevilPresentation".
/// </summary>
internal sealed class DevilPresentation
{
    private const float SizeOfDevil = 4;

    /// <summary>The fanfare takes this long to its beat, which is when he lands.</summary>
    private const int UpbeatTime = 1000;

    private readonly SceneObject widgets;
    private readonly SceneObject heroModel;
    private readonly SceneObject devilEffect;
    private readonly SceneObject devilInformation;
    private readonly SceneObject starEffect;
    private readonly TaskCompletionSource skipped = new();

    /// <param name="widgets">Whose keys the presentation's widgets are.</param>
    /// <param name="welcome">The player presses the button at the end.</param>
    public DevilPresentation(SceneObject widgets, Action welcome)
    {
        this.widgets = widgets;
        (heroModel, devilEffect, devilInformation, starEffect) = (Get("heroModel"), Get("UI_herozhaohuan2"), Get("DevilInformation"), Get("UI_xingjitexiao"));
        foreach (var part in (SceneObject[])[heroModel, devilEffect, devilInformation, starEffect, Get("sureBtn")])
            part.SetActive(false);
        UIEventListener.Get(Get("sureBtn"), "button.wav").onClick = _ => welcome();
        var title = EXTool.GetReferceKey<Image>(widgets, "tips")!;
        title.Sprite = LocalizationSprite.LoadSprite("gongxihuode") ?? title.Sprite;
        title.SetNativeSize();
    }

    /// <summary>Plays it. Whatever is missing of him, the button comes.</summary>
    /// <param name="openingTime">Milliseconds until he lands.</param>
    /// <param name="panelTime">And from there to his panel.</param>
    /// <param name="starTime">Between two of his stars.</param>
    public async Task Show(CharacterConfig? config, DevilData? devil, int openingTime, int panelTime, int starTime)
    {
        if (config is not null && !await Present(config, devil, openingTime, panelTime, starTime))
            return;
        Get("sureBtn").SetActive(true);
    }

    /// <summary>Lets him land at once.</summary>
    public void Skip() => skipped.TrySetResult();

    private async Task<bool> Present(CharacterConfig config, DevilData? devil, int openingTime, int panelTime, int starTime)
    {
        var opening = EXTool.Clone(devilEffect, config.ID, show: false);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(opening, "silhouette"), config.path);
        if (!await Wait(openingTime - UpbeatTime))
            return false;
        HotFixMode.Audio.PlayUISound("mowanghecheng.wav");
        if (!await Wait(UpbeatTime))
            return false;
        opening.DestroyNow();
        // By now the server has told of him, whichever came first.
        HotFixMode.GameModel.GetModel<HandbookModel>().Present(config.ID);

        Get("stage").SetActive(true);
        var figure = EXTool.Clone(heroModel, 1, show: false);
        EXTool.LoadSkeletonIcon(figure, config.path);
        DevilIntroduction.Land(figure, heroModel.Transform.LocalPosition.Y, SizeOfDevil);
        if (panelTime > 0 && !await Wait(panelTime))
            return false;
        devilInformation.SetActive(true);
        if (devil is null)
            return true;
        var introduction = new DevilIntroduction(devilInformation, devilInformation, starEffect);
        introduction.Show(config, devil);
        return await introduction.LightStars(starTime);
    }

    /// <summary>False when the view was closed meanwhile.</summary>
    private async Task<bool> Wait(int milliseconds)
    {
        await Task.WhenAny(GameEngine.Current.Scheduler.Delay(milliseconds), skipped.Task);
        return widgets.Exists();
    }

    private SceneObject Get(string key) =>
        EXTool.GetReferceKey(widgets, key) ?? throw new VarnokException($"The devil's presentation in {widgets.Name} has no \"{key}\"");
}
