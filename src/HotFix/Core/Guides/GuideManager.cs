namespace HotFix.Kestrav;

/// <summary>Leads a new player through the guides. Any feature tells it what happened by a key.</summary>
public sealed class GuideManager
{
    /// <summary>Starts the guide that waits for the key, if there is one.</summary>
    public static void SendTirggerEvent(string trigger) => Send(GuideEventArg.GuideNotifyEvent.TriggerGuide, trigger);

    /// <summary>Finishes the running guide's step that waits for the key, if it does.</summary>
    public static void SendGuideStepEvent(string step) => Send(GuideEventArg.GuideNotifyEvent.GuideStep, step);

    private static void Send(GuideEventArg.GuideNotifyEvent kind, string key) =>
        HotFixMode.Event.Trigger(null, new GuideEventArg { notifyEvent = kind, param = [key] });
}
