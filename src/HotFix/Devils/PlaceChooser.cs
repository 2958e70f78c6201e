/*
 * Places one shared bubble over whichever button was touched and fills a slot for each battle
 * position. Open reads the placed heroes and the unlocked positions afresh each time, and wires
 * every slot to the devil it was opened for. A touch on an open slot only reports devil and
 * position through the callback; hiding the bubble is left to Close.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The bubble above a devil's button in which the player chooses his battle position.</summary>
public sealed class PlaceChooser
{
    /// <summary>Above everything of the main screen's bottom.</summary>
    private const int MaskOrder = 21;

    private static readonly Vector3 AboveButton = new(-175, 190, 0);

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    private readonly SceneObject bubble;
    private readonly SceneObject mask;
    private readonly SceneObject[] slots;

    public PlaceChooser(SceneObject panel)
    {
        bubble = EXTool.GetReferceKey(panel, "battleView")!;
        mask = EXTool.GetReferceKey(panel, "mask")!;
        // Positions count from 1 and the array from 0, so position 1 is slots[0].
        slots = [.. Enumerable.Range(1, BattlePlacesConfig.Count).Select(place => EXTool.GetReferceKey(panel, place.ToString(CultureInfo.InvariantCulture))!)];
        int depth = HotFixMode.UI.GetUIView<MainView>()?.depth ?? 0;
        // The mask lies one order below the bubble, so the slots stay on top of it: at depth 0
        // they get 21 and 22.
        mask.GetComponent<Canvas>()?.SortingOrder = depth + MaskOrder;
        bubble.GetComponent<Canvas>()?.SortingOrder = depth + MaskOrder + 1;
    }

    /// <param name="choose">Called with the devil and the position that the player has touched.</param>
    public void Open(SceneObject button, DevilData devil, Action<ulong, int> choose)
    {
        // The button's position has to be taken over first, because the offset is then added to it
        // in local coordinates.
        bubble.Transform.Position = button.Transform.Position;
        bubble.Transform.LocalPosition += AboveButton;
        bubble.SetActive(true);
        mask.SetActive(true);
        var placed = compoundModel.GetBattleHeros();
        for (int place = 1; place <= BattlePlacesConfig.Count; place++)
        {
            // The handlers need a copy for each round. All closures share the loop variable, which
            // has passed the last position by the time of a click.
            int chosen = place;
            var slot = slots[place - 1];
            bool isOpen = compoundModel.unlockPlaces.Contains(place);
            ShowSlot(slot, placed.Find(hero => hero.pos == chosen) is { } hero ? devilModel.GetDevil(hero.guid) : null, isOpen);
            // Assigning replaces the handler of an earlier Open, so a click doesn't report the
            // previous devil as well.
            UIEventListener.Get(EXTool.GetReferceKey(slot, "replacebtn")!, "button.wav").onClick = _ => choose(devil.guid, chosen);
            UIEventListener.Get(EXTool.GetReferceKey(slot, "notunlockbtn")!, "button.wav").onClick = static _ => EXTool.TextTips("Devil_Growth_Tip5");
        }
    }

    /// <summary>Closes the bubble; false when it wasn't open.</summary>
    public bool Close()
    {
        // Has to be read before the bubble is hidden, or the result would be false every time.
        bool wasOpen = bubble.ActiveSelf;
        bubble.SetActive(false);
        mask.SetActive(false);
        return wasOpen;
    }

    private static void ShowSlot(SceneObject slot, DevilData? devil, bool isOpen)
    {
        Show("replacebtn", isOpen);
        Show("notunlockbtn", !isOpen);
        Show("lock", !isOpen);
        Show("null", isOpen && devil is null);
        Show("ItemIcon", devil is not null);
        EXTool.SetQualityBG2(devil?.quality ?? 0, EXTool.GetReferceKey<Image>(slot, "ItemQualityFrame"));
        foreach (string key in new[] { "GoldLevel", "SoulLevel", "ItemAwake", "ItemFightIcon" })
            Show(key, devil is not null);
        if (devil is null)
            return;
        // Fills the slot before the icons below are hidden, so that whatever it shows of them
        // doesn't remain on a merge unit.
        EXTool.ShowDevilItem(slot, devil);
        if (devil.isFinialDevil)
            return;
        // A merge unit has none of these.
        Show("SoulLevel", false);
        Show("ItemAwake", false);
        Show("ItemFightIcon", false);

        void Show(string key, bool isShown) => EXTool.TrySetActive(EXTool.GetReferceKey(slot, key), isShown);
    }
}
