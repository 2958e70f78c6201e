using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>What leaps out of the beaten, until it flies to the player's purse. It outlives the stage that it came from.</summary>
public sealed class DropItemMananger
{
    private readonly List<DropItemAnimation> dropAniList = [];

    /// <summary>Its own, so that a battle's dice fall alike whatever is shown of it.</summary>
    private readonly Random dice = new(0);

    public int Count => dropAniList.Count;

    /// <param name="pos">The place in the world.</param>
    public void AddDropAnimation(DropItemAniType type, Vector3 pos, double number, DropOriType oriType)
    {
        var drop = new DropItemAnimation(this);
        dropAniList.Add(drop);
        drop.OnInit(type, pos, number, oriType, fliesLeft: dice.Next(2) == 0).Forget();
    }

    public void OnUpdate()
    {
        // A drop that ends leaves the list, and the next one takes its place.
        for (int i = 0; i < dropAniList.Count;)
        {
            var drop = dropAniList[i];
            drop.OnUpdate();
            if (i < dropAniList.Count && dropAniList[i] == drop)
                i++;
        }
    }

    /// <summary>Gives the player at once all that is still on its way, before a fight or the game is left.</summary>
    public void BringHome()
    {
        while (dropAniList.Count > 0)
            dropAniList[^1].DestroyDropItem();
        HotFixMode.UI.GetUIView<MainView>()?.LandDrops();
    }

    public void RemoveDropAnimation(DropItemAnimation drop) => dropAniList.Remove(drop);
}
