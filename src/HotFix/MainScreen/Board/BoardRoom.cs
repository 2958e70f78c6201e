using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Lets those who stand too close on the merge board step aside, so that nobody hides anybody else.</summary>
public static class BoardRoom
{
    /// <summary>Tidied rows leave a little more, to the side and to the back, so they stay as they are.</summary>
    public static readonly Vector2 Elbows = new(88, 68);

    /// <summary>What whoever was put down last gets.</summary>
    public static readonly Vector2 Welcome = new(100, 80);

    private const int MostRounds = 60;

    /// <summary>Less would be seen by nobody.</summary>
    private const float Enough = 0.99f;

    /// <summary>Nobody steps straight back: at a wall that would be no way out.</summary>
    private const float Turn = 0.25f;

    /// <summary>Somebody on the floor. Of two, the less firm one steps aside; equals do so half the way each, and so do all when there is no other way.</summary>
    public record struct Standing(Vector2 Place, Vector2 Room, int Firmness);

    public static void Spread(Span<Standing> all, Rect floor)
    {
        bool isCrowded = true;
        for (int round = 0; round < MostRounds && isCrowded; round++)
        {
            isCrowded = false;
            for (int i = 0; i < all.Length; i++)
                for (int j = i + 1; j < all.Length; j++)
                    isCrowded |= Part(ref all[i], ref all[j], floor, areFirm: round < MostRounds / 2);
        }
    }

    /// <returns>Whether they stood too close.</returns>
    private static bool Part(ref Standing one, ref Standing other, Rect floor, bool areFirm)
    {
        var room = Vector2.Max(one.Room, other.Room);
        var way = (other.Place - one.Place) / room;
        float distance = way.Length();
        if (distance >= Enough)
            return false;
        way = distance < 0.01f ? Vector2.UnitX : way / distance;
        way = Vector2.Normalize(way + new Vector2(-way.Y, way.X) * Turn) * (1 - distance) * room;
        float share = !areFirm || one.Firmness == other.Firmness ? 0.5f : one.Firmness > other.Firmness ? 1 : 0;
        one.Place = Keep(one.Place - way * (1 - share), one.Place, floor);
        other.Place = Keep(other.Place + way * share, other.Place, floor);
        return true;
    }

    /// <summary>Nobody is pushed off the floor; who was put down outside may stay there.</summary>
    private static Vector2 Keep(Vector2 place, Vector2 before, Rect floor) =>
        Vector2.Clamp(place, Vector2.Min(floor.Min, before), Vector2.Max(floor.Max, before));
}
