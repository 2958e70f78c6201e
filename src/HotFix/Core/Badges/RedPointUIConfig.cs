namespace HotFix.Kestrav;

/// <summary>One record of the badge tree's file: a path, and the widget that shows whether something waits there.</summary>
public sealed class RedPointUIConfig
{
    /// <summary>The whole dotted path.</summary>
    public string key { get; set; } = "";

    /// <summary>The view that carries the widget; empty for a count without one.</summary>
    public string panel { get; set; } = "";

    /// <summary>A panel of that view to look in.</summary>
    public string subPanel { get; set; } = "";

    /// <summary>The widget's key.</summary>
    public string nodeName { get; set; } = "";

    /// <summary>The widget's path below the view or panel, for one that has no key there.</summary>
    public string findNode { get; set; } = "";

    /// <summary>0 shows the widget while something waits; any other number leaves it alone.</summary>
    public int showType { get; set; }

    public List<RedPointUIConfig>? children { get; set; }
}
