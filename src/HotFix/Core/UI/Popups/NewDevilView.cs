/*
 * Presents one new devil in three steps: OnEnter picks the pictures of what he came in, starts a
 * short opening sequence and hands the rest to DevilPresentation. While that sequence is alive, a
 * touch on the shade skips ahead. Closing destroys the view and then tells RewardShow that the
 * reward has been seen.
 */
namespace HotFix.Kestrav;

/// <summary>Presents a devil whom the player hadn't had: somebody knocks from inside, it flies open, and there he is. Parameters: his row, and what he came in.</summary>
[UIView("RewardPop")]
public sealed class NewDevilView : UIView
{
    /// <summary>
    /// In milliseconds, unlike Opens, which is in seconds: the sound comes at 0.95 s and the skip
    /// hint goes at 1.35 s.
    /// </summary>
    private const int OpeningTime = 1350;
    private const int StarTime = 100;
    private const float Opens = 0.95f;

    private readonly DevilPresentation presentation;
    private Sequence? opening;

    public NewDevilView(SceneObject sceneObject) : base(sceneObject) => presentation = new DevilPresentation(sceneObject, () => OnClickClose(sceneObject));

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var row = (CharacterConfig)parameters[0]!;
        // The enum member's name must equal a picture's name under both "closed" and "opened"; for
        // Crate, the pictures named "Crate" show and their siblings hide.
        string source = ((DevilSource)parameters[1]!).ToString();
        foreach (string part in (string[])["closed", "opened"])
            foreach (var picture in EXTool.GetReferceKey(Find("UI_herozhaohuan2"), part)!.Children)
                picture.SetActive(picture.Name == source);
        opening = sceneObject.Sequence().CallAt(Opens, static () => HotFixMode.Audio.PlayUISound("box.wav")).CallAt(OpeningTime / 1000f, () => Show("skip", false)).InRealTime();
        OnClick("shade", Skip);
        presentation.Show(row, DevilData.Of(row), OpeningTime, panelTime: 0, StarTime).Forget();
    }

    protected override void OnClickClose(SceneObject go)
    {
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        RewardShow.TellClosed();
    }

    private void Skip()
    {
        // Once the opening has ended or been skipped, further touches do nothing.
        if (opening?.IsAlive != true)
            return;
        opening.Stop();
        // The stopped sequence no longer reaches its own call that hides this.
        Show("skip", false);
        presentation.Skip();
    }
}
