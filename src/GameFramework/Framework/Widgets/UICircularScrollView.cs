using System.Globalization;
using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// A list of any length that keeps objects only for the cells that can be seen. It scrolls by a scroll view on its object, takes
/// the first child of the content as the cell's template, and has each shown cell filled by the callback of <see cref="Init(Action{SceneObject, int})"/>.
/// Cells are named by their index.
/// </summary>
[TemplateElement("List")]
public class UICircularScrollView : Component
{
    /// <summary>Shown while there is content before the visible part.</summary>
    [TemplateSetting("firstArrow")] public SceneObject? m_PointingFirstArrow;

    /// <summary>Shown while there is content after the visible part.</summary>
    [TemplateSetting("endArrow")] public SceneObject? m_PointingEndArrow;

    [TemplateSetting("direction")] public e_Direction m_Direction = e_Direction.Vertical;

    /// <summary>Cells in a line: columns of a vertical list, rows of a horizontal one.</summary>
    [TemplateSetting("row")] public int m_Row = 1;

    [TemplateSetting("spacing")] public float m_Spacing;

    /// <summary>The template of a cell; the content's first child unless it is set.</summary>
    [TemplateSetting("cell")] public SceneObject? m_CellObject;

    /// <summary>Fills every cell anew with each list, in place of keeping those of the same index.</summary>
    [TemplateSetting("clearList")] public bool m_IsClearList;

    private const float ExpansionLength = 100;
    private const float ArrowOverflow = 10;

    private Action<SceneObject, int>? fill;
    private CellPool cells = null!;
    private CellInfo[] infos = [];
    private float contentLength;

    protected ScrollView Scroll { get; private set; } = null!;

    protected bool IsInited { get; private set; }

    protected bool IsVertical => m_Direction == e_Direction.Vertical;

    protected Vector2 CellSize { get; private set; }

    protected Vector2 ViewSize { get; private set; }

    /// <summary>Sets the callback that fills a cell with the data of an index. The first call also prepares the list.</summary>
    public void Init(Action<SceneObject, int> callBack)
    {
        fill = callBack;
        Prepare();
    }

    /// <summary>Lays out that many entries. The list starts from its beginning when the number changed, else it stays where it is.</summary>
    /// <param name="Expansion">Leaves some room below the last line of a vertical list.</param>
    public void ShowList(int num, bool Expansion = false)
    {
        if (!IsInited)
            throw new InvalidOperationException($"The list \"{Owner.Name}\" is shown before Init");
        int lines = CountLines(num);
        SetContentLength(Along(CellSize) * lines + m_Spacing * (lines - 1) + (Expansion && IsVertical ? ExpansionLength : 0), fillsView: true);
        if (num != infos.Length)
            Scroll.ContentPosition *= IsVertical ? Vector2.UnitX : Vector2.UnitY;

        var old = infos;
        int kept = m_IsClearList ? 0 : Math.Min(num, old.Length);
        for (int i = kept; i < old.Length; i++)
            cells.Return(old[i].obj);
        infos = new CellInfo[num];
        for (int i = 0; i < num; i++)
        {
            var (line, slot) = Math.DivRem(i, m_Row);
            var place = Place((Along(CellSize) + m_Spacing) * line, (Across(CellSize) + m_Spacing) * slot);
            infos[i] = new CellInfo(place, i < kept ? old[i].obj : null);
        }
        ShowVisible(refill: true);
        UpdateArrows();
    }

    /// <summary>Fills every visible cell again.</summary>
    public void UpdateList()
    {
        for (int i = 0; i < infos.Length; i++)
            UpdateCell(i);
    }

    /// <summary>Fills the cell of that index again when it is visible.</summary>
    public void UpdateCell(int index)
    {
        if (GetCell(index) is { } cell && !IsOutRange(infos[index].pos))
            fill?.Invoke(cell, index);
    }

    /// <summary>The cell that shows the index, or null when there is none.</summary>
    public SceneObject? GetCell(int index) => index >= 0 && index < infos.Length ? infos[index].obj : null;

    /// <summary>Puts the content back to its start.</summary>
    public void ResetPosition() => Scroll.ContentPosition = Vector2.Zero;

    /// <summary>Takes a new size of the window over.</summary>
    public void UpdateSize() => ViewSize = Scroll.Viewport.Rect.Size;

    /// <summary>Hides every cell; the next list fills them again.</summary>
    public virtual void SetPoolsAllObj()
    {
        for (int i = 0; i < infos.Length; i++)
            Hide(ref infos[i]);
    }

    /// <summary>Forgets the callbacks.</summary>
    public virtual void DisposeAll() => fill = null;

    protected override void OnDestroyed() => DisposeAll();

    protected virtual void Prepare()
    {
        if (IsInited)
            return;
        Scroll = Owner.GetOrAddComponent<ScrollView>();
        Scroll.Vertical = IsVertical;
        Scroll.Horizontal = !IsVertical;
        m_Row = Math.Max(1, m_Row);
        var template = m_CellObject ??= Scroll.Content.GetChild(0);
        PinToStart(Scroll.Content.Transform);
        PinToStart(template.Transform);
        CellSize = template.Transform.Rect.Size;
        cells = new CellPool(template, Scroll.Content);
        UpdateSize();
        Scroll.ClearListeners();
        Scroll.ValueChanged += _ => OnScrolled();
        IsInited = true;
        UpdateArrows();
    }

    protected virtual void OnScrolled()
    {
        ShowVisible(refill: false);
        UpdateArrows();
    }

    protected float Along(Vector2 size) => IsVertical ? size.Y : size.X;

    protected float Across(Vector2 size) => IsVertical ? size.X : size.Y;

    protected int CountLines(int cellCount) => (cellCount + m_Row - 1) / m_Row;

    /// <summary>An anchored position that many units down the list and across it.</summary>
    protected Vector3 Place(float along, float across) => IsVertical ? new Vector3(across, -along, 0) : new Vector3(along, -across, 0);

    protected void SetContentLength(float length, bool fillsView)
    {
        contentLength = length;
        if (fillsView)
            length = Math.Max(length, Along(ViewSize));
        var content = Scroll.Content.Transform;
        if (IsVertical)
            content.SetSize(content.Width, length);
        else
            content.SetSize(length, content.Height);
    }

    protected bool IsOutRange(Vector3 place)
    {
        float start = IsVertical ? -(Scroll.ContentPosition.Y + place.Y) : Scroll.ContentPosition.X + place.X;
        return start < -Along(CellSize) || start > Along(ViewSize);
    }

    /// <summary>Gives the entry a cell unless it has one.</summary>
    protected SceneObject Show(ref CellInfo info, string name) => info.obj ??= cells.Take(name);

    protected static void MoveToPlace(in CellInfo info)
    {
        if (info.obj is not null)
            info.obj.Transform.AnchoredPosition = new Vector2(info.pos.X, info.pos.Y);
    }

    protected void Hide(ref CellInfo info)
    {
        cells.Return(info.obj);
        info.obj = null;
    }

    /// <summary>
    /// Makes the rectangle count from the upper left corner, where it stays. Only a template that already spans the list keeps doing so.
    /// </summary>
    protected void PinToStart(Transform transform)
    {
        var upperLeft = new Vector2(0, 1);
        var area = transform.Rect;
        var corner = transform.LocalPosition + new Vector3(area.X, area.Top, 0);
        bool isPoint = transform.AnchorMin == upperLeft && transform.AnchorMax == upperLeft;
        transform.Pivot = upperLeft;
        if (!isPoint)
        {
            transform.AnchorMin = IsVertical ? upperLeft : Vector2.Zero;
            transform.AnchorMax = IsVertical ? Vector2.One : upperLeft;
        }
        transform.SetSize(area.Width, area.Height);
        transform.LocalPosition = corner;
    }

    private void ShowVisible(bool refill)
    {
        // A callback may show another list.
        var current = infos;
        for (int i = 0; i < current.Length && current == infos; i++)
        {
            if (IsOutRange(current[i].pos))
            {
                Hide(ref current[i]);
                continue;
            }
            if (!refill && current[i].obj is not null)
                continue;
            var cell = Show(ref current[i], i.ToString(CultureInfo.InvariantCulture));
            cell.SetActive(true);
            MoveToPlace(current[i]);
            fill?.Invoke(cell, i);
        }
    }

    private void UpdateArrows()
    {
        if (m_PointingFirstArrow is null && m_PointingEndArrow is null)
            return;
        var position = Scroll.NormalizedPosition;
        float passed = IsVertical ? 1 - position.Y : position.X;
        bool overflows = contentLength - Along(ViewSize) >= ArrowOverflow;
        m_PointingFirstArrow?.SetActive(overflows && passed > 0.1f);
        m_PointingEndArrow?.SetActive(overflows && passed < 0.9f);
    }
}
