using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>A digest of what is drawn and how: equal as long as nothing about it changes.</summary>
internal struct Look()
{
    public ulong Value { get; private set; } = 0xCBF29CE484222325;

    /// <summary>False when something was drawn of which nobody can tell whether it changed.</summary>
    public bool IsKnown { get; set; } = true;

    public void Add(ulong part)
    {
        Value = (Value ^ part) * 0x9E3779B97F4A7C15;
        Value ^= Value >> 32;
    }

    public void Add(float part) => Add(BitConverter.SingleToUInt32Bits(part));

    public void Add(float first, float second) =>
        Add((ulong)BitConverter.SingleToUInt32Bits(first) << 32 | BitConverter.SingleToUInt32Bits(second));

    public void Add(object thing) => Add((ulong)RuntimeHelpers.GetHashCode(thing));

    public void Add(SKRect area)
    {
        Add(area.Left, area.Top);
        Add(area.Right, area.Bottom);
    }

    public void Add(Color color)
    {
        Add(color.R, color.G);
        Add(color.B, color.A);
    }

    public void Add(in Matrix3x2 place)
    {
        Add(place.M11, place.M12);
        Add(place.M21, place.M22);
        Add(place.M31, place.M32);
    }
}
