/*
 * Counts frames and adds up unscaled time until at least half a second has passed, then writes the
 * average into the Text of the same object.
 */
using System.Globalization;

namespace GameFramework.Kestrav;

/// <summary>Shows frames a second and the memory in use, renewed twice a second.</summary>
[TemplateElement("PerformanceMonitor")]
public sealed class PerformanceMonitor : Component, IUpdate
{
    private const float Period = 0.5f;

    private int frames;
    private float seconds;

    public void OnUpdate()
    {
        frames++;
        seconds += Engine.Clock.UnscaledDeltaTime;
        if (seconds < Period)
            return;
        if (GetComponent<Text>() is { } text)
        {
            long megabytes = GC.GetTotalMemory(forceFullCollection: false) >> 20;
            // With 30 frames in 0.5 seconds this shows 60; the check above rules out division by
            // zero.
            text.Value = string.Create(CultureInfo.InvariantCulture, $"{frames / seconds:0} fps  {megabytes} MB");
        }
        frames = 0;
        seconds = 0;
    }
}
