/*
 * Hands the hero given to OnEnter to a DevilPresentation and closes when the player confirms.
 * SigninView opens it and listens for the event sent at the end, on which it puts out its stars.
 */
namespace HotFix.Kestrav;

/// <summary>Presents a devil that came while the sign-in window was open: something rattles under the cover, and there he is.</summary>
[UIView("Signin")]
public sealed class SignDevilGetView : UIView
{
    private const int OpeningTime = 3500;
    private const int StarTime = 100;

    private readonly DevilPresentation presentation;

    public SignDevilGetView(SceneObject sceneObject) : base(sceneObject) => presentation = new DevilPresentation(sceneObject, OnClickSure);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Without a hero both lookups below run with 0.
        var hero = parameters.ElementAtOrDefault(0) as HeroItem;
        var config = HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig((int)(hero?.heroid ?? 0));
        var devil = HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(hero?.guid ?? 0);
        HotFixMode.Audio.PlayUISound("canzhao.wav");
        // OnEnter doesn't wait for the presentation, which goes on by itself.
        presentation.Show(config, devil, OpeningTime, panelTime: 0, StarTime).Forget();
    }

    private void OnClickSure()
    {
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.SignDevilShowClose);
    }
}
