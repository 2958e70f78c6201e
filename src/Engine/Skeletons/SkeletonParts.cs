using SkiaSharp;

namespace Engine;

/// <summary>A bone in the setup pose. Parents stand before their children; -1 is no parent. Units are drawing units with y downwards, turns are degrees clockwise.</summary>
public readonly record struct BoneData(string Name, int Parent, float X, float Y, float Turn = 0, float ScaleX = 1, float ScaleY = 1);

/// <summary>A piece of the skeleton's texture and the rectangle that it covers in the space of its bone.</summary>
public readonly record struct PictureData(string Name, SKRectI Source, SKRect Target);

/// <summary>A place in the drawing order: shows one picture at a time, moved by one bone. Picture -1 shows nothing.</summary>
public readonly record struct SlotData(string Name, int Bone, int Picture);
