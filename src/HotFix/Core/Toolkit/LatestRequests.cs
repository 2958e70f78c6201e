using System.Runtime.CompilerServices;

namespace HotFix.Kestrav;

/// <summary>Tells the latest request for a widget from the ones before it, whose pictures come too late for a cell that shows another item by now.</summary>
internal sealed class LatestRequests
{
    private readonly ConditionalWeakTable<Component, object> latest = [];

    /// <summary>Makes every earlier request for the widget outdated.</summary>
    public object Begin(Component widget)
    {
        object request = new object();
        latest.AddOrUpdate(widget, request);
        return request;
    }

    /// <summary>Whether the widget still exists and nobody has asked for another picture since.</summary>
    public bool IsLatest(Component widget, object request) =>
        !widget.IsDestroyed && latest.TryGetValue(widget, out object? last) && last == request;
}
