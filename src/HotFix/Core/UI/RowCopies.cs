using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The rows of a short list that doesn't scroll: copies of a hidden pattern beside it, named by their number and used again.</summary>
public sealed class RowCopies(SceneObject pattern)
{
    /// <summary>Shows the row with this number, which is made when it is needed for the first time.</summary>
    public SceneObject Show(int number)
    {
        var row = pattern.Parent!.Find(number.ToString(CultureInfo.InvariantCulture)) ?? EXTool.Clone(pattern, number, show: false);
        row.SetActive(true);
        return row;
    }

    public void HideAll()
    {
        foreach (var row in pattern.Parent!.Children)
            row.SetActive(false);
    }
}
