namespace HotFix.Kestrav;

/// <summary>The guide that runs, and how far it is.</summary>
public sealed class Guide(GuideData guideData)
{
    public GuideData guideData { get; } = guideData;

    /// <summary>Null until the first step is shown.</summary>
    public GuideStepConfig? currentGuideStep { get; set; }

    public int id => guideData.id;

    /// <summary>Shows the guide. False when its view can't be opened.</summary>
    public async Task<bool> Trigger()
    {
        EXTool.OpenMask();
        try
        {
            await HotFixMode.UI.Push<GuideView>(UILayer.Middle, allowMulti: false, this);
        }
        finally
        {
            // Whatever went wrong, the player must be able to go on.
            EXTool.CloseMask();
        }
        return HotFixMode.UI.GetUIView<GuideView>() is not null;
    }
}
