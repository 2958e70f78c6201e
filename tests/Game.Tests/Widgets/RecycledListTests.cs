/*
 * Drives the two scrolling lists, the plain one and the one with groups, and checks which cells
 * exist, where they stand and how high the content becomes. The constructor builds what both lists
 * need before Init: an owner 450 high, a "Content" child and a "Cell" template in it. ShowList
 * then sets the count, and scrolling takes effect once the driver has run frames. Cells are named
 * after their index, which is how the tests recognize them.
 */
using System.Numerics;
using GameFramework.Kestrav;

namespace GameTests.Widgets;

public sealed class RecycledListTests : IDisposable
{
    private readonly EngineDriver driver = new();
    private readonly SceneObject owner;
    private readonly SceneObject content;
    private readonly List<int> filled = [];

    public RecycledListTests()
    {
        owner = driver.Root.AddPanel("list", 300, 450);
        content = new SceneObject("Content", owner);
        content.Transform.SizeDelta = new Vector2(300, 450);
        content.AddPanel("Cell", 90, 100);
    }

    public void Dispose() => driver.Dispose();

    /// <summary>
    /// The template "Cell" is a child as well. It has to be inactive, or int.Parse in ShownIndexes
    /// would fail on its name.
    /// </summary>
    private IEnumerable<SceneObject> ShownCells => content.Children.Where(c => c.ActiveSelf);

    private IEnumerable<int> ShownIndexes => ShownCells.Select(c => int.Parse(c.Name)).Order();

    private UICircularScrollView CreateList(int row = 1, float spacing = 0)
    {
        var list = owner.AddComponent<UICircularScrollView>();
        list.m_Row = row;
        list.m_Spacing = spacing;
        list.Init((_, index) => filled.Add(index));
        return list;
    }

    [Fact]
    public void Only_visible_cells_exist_however_far_and_fast_the_list_moves()
    {
        var list = CreateList();
        list.ShowList(1000);
        // Cells of 100 in a window of 450: the fifth, from 400 to 500, is half visible and counts.
        Assert.Equal([0, 1, 2, 3, 4], ShownIndexes);
        Assert.Equal([0, 1, 2, 3, 4], filled);

        var scroll = owner.GetComponent<ScrollView>()!;
        int mostCells = 0;
        for (int i = 0; i <= 40; i++)
        {
            // The content is 100,000 high, so one of the 40 steps moves it by almost 2,500, far
            // more than the window's 450, and no cell stays in view from step to step.
            scroll.NormalizedPosition = new Vector2(0, 1 - i / 40f);
            driver.Frames();
            mostCells = Math.Max(mostCells, content.ChildCount);
            Assert.InRange(ShownCells.Count(), 4, 6);
            foreach (var cell in ShownCells)
                Assert.Equal(-100 * int.Parse(cell.Name), cell.Transform.AnchoredPosition.Y);
        }

        Assert.Equal([995, 996, 997, 998, 999], ShownIndexes);
        // The last count equals the highest one, so cells are kept and used again instead of being
        // destroyed.
        Assert.Equal(content.ChildCount, mostCells);
        Assert.InRange(content.ChildCount, 6, 8);
        Assert.Null(list.GetCell(0));
        Assert.Equal("999", list.GetCell(999)!.Name);
    }

    [Fact]
    public void Cells_in_use_stay_over_growth_and_shrinking()
    {
        var list = CreateList();
        list.ShowList(20);
        var first = list.GetCell(0);
        list.ShowList(2);
        Assert.Same(first, list.GetCell(0));
        Assert.Equal([0, 1], ShownIndexes);

        list.ShowList(30);
        Assert.Same(first, list.GetCell(0));
        Assert.Equal([0, 1, 2, 3, 4], ShownIndexes);
        // Five cells and the template: growing again takes up the cells that shrinking had hidden.
        Assert.Equal(6, content.ChildCount);

        // At 1010 the topmost cell is 10, which spans 1000 to 1100. Showing the same count keeps
        // that position, while 31 instead of 30 goes back to the start.
        owner.GetComponent<ScrollView>()!.ContentPosition = new Vector2(0, 1010);
        driver.Frames();
        list.ShowList(30);
        Assert.Equal(10, ShownIndexes.First());
        list.ShowList(31);
        Assert.Equal(0, ShownIndexes.First());
        list.ShowList(0);
        Assert.Empty(ShownIndexes);
        Assert.Equal(450, content.Transform.Height);
    }

    [Fact]
    public void Lines_of_several_cells_stand_in_columns()
    {
        var list = CreateList(row: 3, spacing: 10);
        list.ShowList(10, Expansion: true);

        // With three to a line, index 4 is the second cell of the second line: x = 90 + 10, y =
        // -(100 + 10).
        Assert.Equal(new Vector2(100, -110), list.GetCell(4)!.Transform.AnchoredPosition);
        Assert.Equal(4 * 100 + 3 * 10 + 100, content.Transform.Height);
        Assert.Equal(10, ShownCells.Count());
    }

    [Fact]
    public void A_list_that_barely_overflows_still_shows_its_last_cell_when_scrolled()
    {
        // Cells begin at 0, 160, 320 and 480, so the fourth lies just 30 below the window's edge.
        var list = CreateList(spacing: 60);
        list.ShowList(4);
        Assert.Null(list.GetCell(3));

        owner.GetComponent<ScrollView>()!.NormalizedPosition = Vector2.Zero;
        driver.Frames();

        Assert.NotNull(list.GetCell(3));
    }

    [Fact]
    public void Groups_of_several_columns_follow_each_other_without_overlap()
    {
        content.AddPanel("Button", 300, 40);
        var list = owner.AddComponent<ExpandCircularScrollView>();
        list.m_Row = 3;
        list.m_IsExpand = true;
        var reports = new List<string>();
        list.Init(
            (header, cell, expanded) =>
            {
                if (cell is null)
                    reports.Add($"{header.Name} {expanded}");
            },
            (group, expanded, _) => reports.Add($"clicked {group} {expanded}"));

        list.ShowList("4|0|4");
        // Two headers and two lines each for the first group: its own, not a third of all cells.
        Assert.Equal(-(40 + 200 + 40), content.Find("2")!.Transform.AnchoredPosition.Y);
        // "2-3" is the fourth cell of its group and so begins a second line: 280 above the group,
        // 40 for its header and 100 for its first line.
        Assert.Equal(new Vector2(0, -(40 + 200 + 40 + 40 + 100)), content.Find("2-3")!.Transform.AnchoredPosition);
        Assert.Equal(3 * 40 + 4 * 100, content.Transform.Height);
        Assert.Equal(8, list.GetAllExpandCell().Count);

        reports.Clear();
        list.OnClickExpand(content.Find("0")!);
        Assert.Equal(["0 False", "clicked 0 False"], reports);
        // Closing group 0 takes away its 200, leaving two headers of 40 above this one.
        Assert.Equal(-80, content.Find("2")!.Transform.AnchoredPosition.Y);
        Assert.Equal(["2-0", "2-1", "2-2", "2-3"], list.GetAllExpandCell().Select(c => c.Name));

        // Group 0 stays closed when new counts arrive, so its one cell is missing from the cells
        // and from the height.
        list.ShowList("1|1|1");
        Assert.Equal(["1-0", "2-0"], list.GetAllExpandCell().Select(c => c.Name));
        Assert.Equal(3 * 40 + 2 * 100, content.Transform.Height);
    }
}
