namespace HotFix.Kestrav;

/// <summary>Asks before diamonds are spent on a washing. It is opened with the question, and the player can have peace from it for the day.</summary>
[UIView("Artifact")]
public sealed class ArtifactWashPopupView : UIView
{
    private readonly SceneObject? selectMark;
    private NoneParamCallBack? del;

    public ArtifactWashPopupView(SceneObject sceneObject) : base(sceneObject)
    {
        selectMark = Find("selectmark");
        OnClick("confrimbtn", OnClickConfrim);
        OnClick("selectbg", () => selectMark?.SetActive(!selectMark.ActiveSelf));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        SetText("desc", (string)parameters[0]!);
    }

    /// <summary>Takes what a yes does.</summary>
    public void SetDel(NoneParamCallBack callback) => del = callback;

    private void OnClickConfrim()
    {
        GameEngine.Current.Settings.SetInt(GlobalVariable.artifactDiamondWash, selectMark is { ActiveSelf: true } ? 1 : 0);
        OnClickClose(sceneObject);
        del?.Invoke();
    }
}
