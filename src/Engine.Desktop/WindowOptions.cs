using SkiaSharp;

namespace Engine.Desktop;

/// <summary>What a program says about its window.</summary>
public sealed record WindowOptions(string Title)
{
    /// <summary>The name that the system files the program under; a desktop file of that name belongs to the window.</summary>
    public string AppId { get; init; } = "";

    public SKImage? Icon { get; init; }

    /// <summary>Fills what the game's screen leaves free in a window of another shape.</summary>
    public SKColor Margin { get; init; } = SKColors.Black;

    /// <summary>Off draws everything with the processor, as a machine without a usable graphics card does anyway.</summary>
    public bool UseGpu { get; init; } = true;

    public bool UseSound { get; init; } = true;
}
