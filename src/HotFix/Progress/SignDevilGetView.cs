namespace HotFix.Kestrav;

/// <summary>Presents a devil that came while the sign-in window was open: something rattles under the cover, and there he is.</summary>
[UIView("Signin")]
public sealed class SignDevilGetView : UIView
{
    private const int OpeningTime = 3500;
    private const int StarTime = 100;
    private const float SizeOfDevil = 4;

    private readonly SceneObject heroModel;
    private readonly SceneObject devilEffect;
    private readonly SceneObject devilInformation;
    private readonly SceneObject starEffect;
    private readonly SceneObject sureBtn;

    public SignDevilGetView(SceneObject sceneObject) : base(sceneObject)
    {
        (heroModel, devilEffect, devilInformation) = (Find("heroModel")!, Find("UI_herozhaohuan2")!, Find("DevilInformation")!);
        (starEffect, sureBtn) = (Find("UI_xingjitexiao")!, Find("sureBtn")!);
        foreach (var part in (SceneObject[])[heroModel, devilEffect, devilInformation, starEffect, sureBtn])
            part.SetActive(false);
        OnClick("sureBtn", OnClickSure);
        var title = Find<Image>("tips");
        title.Sprite = LocalizationSprite.LoadSprite("gongxihuode") ?? title.Sprite;
        title.SetNativeSize();
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (parameters is [HeroItem hero, ..] && HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig((int)hero.heroid) is { } config)
            DevilInformationShow(hero, config).Forget();
        else
            sureBtn.SetActive(true);
    }

    private async Task DevilInformationShow(HeroItem hero, CharacterConfig config)
    {
        var opening = EXTool.Clone(devilEffect, (int)hero.heroid, show: false);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(opening, "silhouette"), config.path);
        if (!await Wait(OpeningTime))
            return;
        opening.DestroyNow();

        Show("stage", true);
        var figure = EXTool.Clone(heroModel, 1, show: false);
        EXTool.LoadSkeletonIcon(figure, config.path);
        DevilIntroduction.Land(figure, heroModel.Transform.LocalPosition.Y, SizeOfDevil);
        HotFixMode.Audio.PlayUISound("mowanghecheng.wav");
        devilInformation.SetActive(true);
        if (HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(hero.guid) is { } devil)
        {
            var introduction = new DevilIntroduction(devilInformation, devilInformation, starEffect);
            introduction.Show(config, devil);
            if (!await introduction.LightStars(StarTime))
                return;
        }
        sureBtn.SetActive(true);
    }

    private void OnClickSure()
    {
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.SignDevilShowClose);
    }
}
