namespace HotFix.Kestrav;

/// <summary>Finds the widget that a step of a guide points at.</summary>
public static class GuideTarget
{
    public static bool Has(GuideStepConfig step) => IsSet(step.highLightArea) || IsSet(step.FullPath);

    /// <summary>Whether a cell names something; 0 stands for nothing.</summary>
    public static bool IsSet(string cell) => cell is not ("" or "0");

    /// <summary>The widget, if it can be seen now; else null.</summary>
    public static SceneObject? Find(GuideStepConfig step)
    {
        if (HotFixMode.UI.GetUIView(step.UI) is not { } view)
        {
            EXDebug.Log($"当前配置ui不存在，ui:{step.UI}");
            return null;
        }
        var widget = Find(step, view);
        if (widget is null)
            EXDebug.Log($"无法获取高亮区域，highLight:{step.highLightArea}，fullpath:{step.FullPath}");
        return widget is { ActiveInHierarchy: true } ? widget : null;
    }

    /// <summary>Whether the player could press the step's widget now. A step without one needs nothing.</summary>
    public static bool IsWithinReach(GuideStepConfig step) =>
        !Has(step) || Find(step) is { } widget && GameEngine.Current.DrawList.IsWithinReach(widget);

    /// <summary>
    /// True for a widget that an open view was made without: this version of the game has nothing to show there, so the whole guide
    /// has to wait. Panels and shared pieces come while a guide runs, and views that are closed will tell when they open.
    /// </summary>
    public static bool IsMissing(GuideStepConfig step) =>
        IsSet(step.highLightArea) && !IsSet(step.FullPath) && !IsSet(step.subUi) && step.ui_component == 0
        && HotFixMode.UI.GetUIView(step.UI) is { } view && EXTool.GetReferceKey(view.sceneObject, step.highLightArea) is null;

    private static SceneObject? Find(GuideStepConfig step, UIView view)
    {
        if (IsSet(step.FullPath))
            return view.sceneObject.Find(step.FullPath);
        var root = view.FindPanel(step.subUi) ?? view.sceneObject;
        if (step.ui_component > 0)
            root = view.uiComponentList.Find(piece => piece.type == (UIComponentEnum)(step.ui_component - 1))?.sceneObject ?? root;
        return EXTool.GetReferceKey(root, step.highLightArea);
    }
}
