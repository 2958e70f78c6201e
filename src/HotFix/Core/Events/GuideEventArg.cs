namespace HotFix.Kestrav;

/// <summary>Something that may start a guide or finish a step of one; the first parameter is its key.</summary>
public sealed class GuideEventArg : GameEventArgs<GuideEventArg>
{
    public GuideNotifyEvent notifyEvent;

    public object?[] param = [];

    public enum GuideNotifyEvent
    {
        None = 0,
        TriggerGuide = 1,
        GuideStep = 2,
    }
}
