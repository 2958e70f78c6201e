namespace HotFix.Kestrav;

/// <summary>A devil as he hatches, with all that his levels can open. It is opened with him and with whether the player never had him.</summary>
[UIView("Handbook")]
public sealed class HandbookDevilDetailView(SceneObject sceneObject) : DevilWindowView(sceneObject, "detailbtn", "commonpassivebtn", "soulpassivebtn")
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        bool isMissing = parameters is [_, true];
        ShowDevil();
        var card = EXTool.GetReferceKey(devilinfo, "ItemFrameRoot");
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "mask"), isMissing);
        if (isMissing && EXTool.GetReferceKey<SkeletonGraphic>(card, "ItemIcon") is { } figure)
            figure.Color = HandbookDevilPage.Shadow;
    }

    protected override DevilDetailChildViewBase CreatePage(int index) => index switch
    {
        0 => new DevilDetailView(),
        1 => new DevilCommonPassiveView(isHandbookView: true),
        _ => new DevilSoulPassiveView(isHandbookView: true),
    };
}
