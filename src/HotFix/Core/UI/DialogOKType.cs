namespace HotFix.Kestrav;

/// <summary>What the button of a message says.</summary>
public enum DialogOKType
{
    Default = 0,

    /// <summary>An amount of diamonds and a text of its own.</summary>
    Diamond = 1,
}
