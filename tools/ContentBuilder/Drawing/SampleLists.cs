/*
 * Makes the active scroll lists below an object show sample cells: each gets a callback that does
 * nothing, and is then told how much to show.
 */
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Drawing;

/// <summary>Fills lists with copies of their cells, as the game would with data.</summary>
internal static class SampleLists
{
    private const int Cells = 24;

    public static void Fill(SceneObject shown)
    {
        foreach (var list in shown.GetComponentsInChildren<UICircularScrollView>(includeInactive: false))
        {
            // An expandable list is a UICircularScrollView too, so it is told apart first: it
            // takes a string where the others take a number.
            if (list is ExpandCircularScrollView grouped)
            {
                grouped.Init(static (_, _, _) => { });
                grouped.ShowList("6|6|6");
                grouped.OnClickExpand(0);
            }
            else
            {
                list.Init(static (_, _) => { });
                list.ShowList(Cells);
            }
        }
    }
}
