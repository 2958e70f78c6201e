using System.Globalization;
using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>One group of a grouped list.</summary>
public sealed class ExpandInfo
{
    public required SceneObject button;
    public required CellInfo[] cellInfos;
    public bool isExpand;
    public int cellCount => cellInfos.Length;
}

/// <summary>
/// A recycled list in groups. Each group has a header, named by its index, that always exists; the cells of an open group are
/// recycled and named like "2-7". The callback gets header and cell, or the header alone, and whether the group is open.
/// </summary>
[TemplateElement("GroupedList")]
public sealed class ExpandCircularScrollView : UICircularScrollView
{
    /// <summary>The template of a header; the content's child "Button" unless it is set.</summary>
    [TemplateSetting("header")] public SceneObject? m_ExpandButton;

    /// <summary>Whether new groups are open.</summary>
    [TemplateSetting("expanded")] public bool m_IsExpand;

    private Action<SceneObject, SceneObject?, bool>? fill;
    private Action<int, bool, SceneObject>? headerClicked;
    private CellPool headers = null!;
    private ExpandInfo[] groups = [];
    private Vector2 headerSize;
    private float headerAcross;
    private float extraLength;

    public void Init(Action<SceneObject, SceneObject?, bool> callBack, Action<int, bool, SceneObject>? onButtonClickCallBack = null)
    {
        fill = callBack;
        headerClicked = onButtonClickCallBack ?? headerClicked;
        Prepare();
    }

    /// <summary>Shows the groups whose cell counts the text names, as in "3|0|5". With the same number of groups each stays open or closed.</summary>
    /// <param name="Expansion">Leaves <paramref name="expansionValue"/> units of room below the last line of a vertical list.</param>
    public void ShowList(string numStr, bool Expansion = false, float expansionValue = 100)
    {
        SetPoolsAllObj();
        foreach (var group in groups)
            headers.Return(group.button);
        string[] counts = numStr.Split('|');
        bool keepsState = counts.Length == groups.Length;
        var old = groups;
        groups = new ExpandInfo[counts.Length];
        for (int k = 0; k < counts.Length; k++)
        {
            var header = headers.Take(k.ToString(CultureInfo.InvariantCulture));
            header.SetAsFirstSibling();
            groups[k] = new ExpandInfo
            {
                button = header,
                cellInfos = new CellInfo[int.Parse(counts[k], CultureInfo.InvariantCulture)],
                isExpand = keepsState ? old[k].isExpand : m_IsExpand,
            };
        }
        extraLength = Expansion && IsVertical ? expansionValue : 0;
        Arrange();
        var shown = groups;
        for (int k = 0; k < shown.Length && shown == groups; k++)
        {
            ShowVisible(k);
            fill?.Invoke(shown[k].button, null, shown[k].isExpand);
        }
    }

    /// <summary>Opens or closes the group whose header was clicked and reports it.</summary>
    public void OnClickExpand(SceneObject button)
    {
        int index = int.Parse(button.Name, CultureInfo.InvariantCulture);
        OnClickExpand(index);
        headerClicked?.Invoke(index, groups[index].isExpand, button);
    }

    /// <summary>Opens or closes a group.</summary>
    public void OnClickExpand(int index)
    {
        var group = groups[index];
        group.isExpand = !group.isExpand;
        Arrange();
        ShowVisible();
        fill?.Invoke(group.button, null, group.isExpand);
    }

    /// <summary>All cells that are shown now, group by group.</summary>
    public List<SceneObject> GetAllExpandCell() =>
        [.. groups.SelectMany(static group => group.cellInfos).Select(static info => info.obj).OfType<SceneObject>()];

    public override void SetPoolsAllObj()
    {
        foreach (var group in groups)
            HideCells(group);
    }

    public override void DisposeAll()
    {
        base.DisposeAll();
        fill = null;
        headerClicked = null;
    }

    protected override void Prepare()
    {
        if (IsInited)
            return;
        base.Prepare();
        var template = m_ExpandButton ??= Scroll.Content.Find("Button")
            ?? throw new InvalidOperationException($"The list \"{Owner.Name}\" has no header \"Button\"");
        PinToStart(template.Transform);
        headerSize = template.Transform.Rect.Size;
        headerAcross = IsVertical ? template.Transform.AnchoredPosition.X : -template.Transform.AnchoredPosition.Y;
        headers = new CellPool(template, Scroll.Content);
    }

    protected override void OnScrolled() => ShowVisible();

    /// <summary>Gives every header and every cell of an open group its place, and the content its length.</summary>
    private void Arrange()
    {
        float along = 0;
        foreach (var group in groups)
        {
            along += m_Spacing;
            var place = Place(along, headerAcross);
            group.button.Transform.AnchoredPosition = new Vector2(place.X, place.Y);
            along += Along(headerSize);
            if (!group.isExpand)
                continue;
            for (int j = 0; j < group.cellCount; j++)
            {
                var (line, slot) = Math.DivRem(j, m_Row);
                group.cellInfos[j].pos = Place(
                    along + m_Spacing + (Along(CellSize) + m_Spacing) * line,
                    (Across(CellSize) + m_Spacing) * slot);
                MoveToPlace(group.cellInfos[j]);
            }
            along += (Along(CellSize) + m_Spacing) * CountLines(group.cellCount);
        }
        SetContentLength(along + extraLength, fillsView: false);
    }

    private void ShowVisible()
    {
        var shown = groups;
        for (int k = 0; k < shown.Length && shown == groups; k++)
            ShowVisible(k);
    }

    private void ShowVisible(int index)
    {
        var group = groups[index];
        if (!group.isExpand)
        {
            HideCells(group);
            return;
        }
        for (int j = 0; j < group.cellCount; j++)
        {
            ref var info = ref group.cellInfos[j];
            if (IsOutRange(info.pos))
            {
                Hide(ref info);
                continue;
            }
            if (info.obj is not null)
                continue;
            var cell = Show(ref info, string.Create(CultureInfo.InvariantCulture, $"{index}-{j}"));
            MoveToPlace(info);
            fill?.Invoke(group.button, cell, true);
        }
    }

    private void HideCells(ExpandInfo group)
    {
        for (int j = 0; j < group.cellCount; j++)
            Hide(ref group.cellInfos[j]);
    }
}
