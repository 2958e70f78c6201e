using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What a beaten master lets fall: it bursts out of his place and lies down in a row. It takes its own time, for the fight stands still meanwhile.</summary>
internal sealed class CastleDrop
{
    private const int Places = 6;
    private const float BurstsOut = 0.3f;
    private const float Rises = 0.35f;
    private const float Falls = 0.55f;
    private const float HeightOfFan = 170;

    /// <summary>A row that began further to the right would leave the screen.</summary>
    private const float MostRight = 130;

    private readonly SceneObject drop;
    private readonly SceneObject row;
    private readonly SceneObject coin;

    public CastleDrop(SceneObject drop)
    {
        this.drop = drop;
        row = EXTool.GetReferceKey(drop, "row")!;
        coin = EXTool.GetReferceKey(drop, "Coin")!;
        drop.SetActive(false);
        coin.SetActive(false);
    }

    /// <param name="place">Where he fell, on the ground of the battle.</param>
    public void Play(Vector2 place, Msg_CastleEndAck answer)
    {
        var point = HotFixMode.Camera.WorldToScreen(new Vector3(place, 0)) - new Vector2(GlobalVariable.screenWidthHalf, GlobalVariable.screenHeightHalf);
        point *= 1080 / Screen.Width;
        drop.Transform.LocalPosition = new Vector3(point, 0);
        row.Transform.LocalPosition = new Vector3(Math.Min(0, MostRight - point.X), 0, 0);
        drop.SetActive(true);
        int[] slots = [.. Enumerable.Range(0, Places)];
        Random.Shared.Shuffle(slots);
        foreach (var (i, item) in ListItems(answer).Index())
            Throw(item, EXTool.GetReferceKey(drop, FormattableString.Invariant($"{slots[i]}"))!);
    }

    /// <summary>Coins and everything else that was found, filled up with coins; more than there are places stays in the list of the result.</summary>
    internal static IEnumerable<int> ListItems(Msg_CastleEndAck answer)
    {
        const int Coins = (int)CoinEnum.ChaosCoin;
        List<int> items = [Coins, (int)answer.object_id, .. answer.items.Select(static item => item.ItemID)];
        items.RemoveAll(static item => item == 0);
        items.AddRange(Enumerable.Repeat(Coins, items.Count < 5 ? 2 : items.Count == 5 ? 1 : 0));
        return items.Take(Places);
    }

    private void Throw(int item, SceneObject slot)
    {
        var thrown = coin.Clone(EXTool.GetReferceKey(slot, "wy"));
        EXTool.SetObjectIconTexture(thrown.GetComponent<Image>(), item);
        thrown.SetActive(true);
        slot.SetActive(true);
        // From where he stood over a fan to the slot's place in the row.
        var home = row.Transform.LocalPosition + slot.Transform.LocalPosition;
        thrown.Transform.LocalPosition = -home;
        thrown.Transform.LocalScale = Vector3.Zero;
        var top = new Vector3(-home.X * 0.4f, HeightOfFan - MathF.Abs(home.X) * 0.3f - home.Y, 0);
        thrown.Transform.ScaleTo(1, Rises).With(Ease.Overshoot).After(BurstsOut).InRealTime();
        thrown.Sequence().Wait(BurstsOut).Append(thrown.Transform.MoveLocal(top, Rises))
            .Append(thrown.Transform.MoveLocalX(0, Falls).With(Ease.Linear)).Join(thrown.Transform.MoveLocalY(0, Falls).With(Ease.Bounce)).InRealTime();
    }
}
