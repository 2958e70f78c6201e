namespace HotFix.Kestrav;

/// <summary>The button of a function that opens later, with what belongs to it.</summary>
/// <param name="Widget">It may hold a widget "lock".</param>
/// <param name="Row">What opens the function.</param>
/// <param name="LockEffect">A template that beckons from a new function.</param>
/// <param name="UnlockEffect">A template that plays while a function opens.</param>
public sealed record FunctionButton(SceneObject Widget, UnlockConfig Row, SceneObject? LockEffect, SceneObject? UnlockEffect);
