namespace HotFix.Kestrav;

/// <summary>Asks whether the diamonds shall really go. A tick keeps it quiet for the rest of the day.</summary>
[UIView("Mall")]
public sealed class MallDiamondBuyView : UIView
{
    private readonly Text desc;
    private readonly SceneObject selectMark;

    /// <summary>The purchase that waits for the player's yes.</summary>
    private Action? del;

    public MallDiamondBuyView(SceneObject sceneObject) : base(sceneObject)
    {
        desc = Find<Text>("desc");
        selectMark = Find("selectmark")!;
        OnClick("confrimbtn", OnClickConfrim);
        OnClick("selectbg", () => selectMark.SetActive(!selectMark.ActiveSelf));
    }

    /// <param name="parameters">The name of the goods, what they are or nothing, and the purchase.</param>
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        string name = (string)parameters[0]!, description = (string)parameters[1]!;
        del = (Action?)parameters[2];
        desc.Value = description.Length == 0
            ? EXTool.Format("Mall_Desc1", name)
            : EXTool.Format("Mall_Desc4", name, description.ReplaceLineEndings(""));
    }

    private void OnClickConfrim()
    {
        GameEngine.Current.Settings.SetInt(GlobalVariable.mallDiamondBuy, selectMark.ActiveSelf ? 1 : 0);
        OnClickClose(sceneObject);
        del?.Invoke();
    }
}
