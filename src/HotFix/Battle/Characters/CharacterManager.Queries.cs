namespace HotFix.Kestrav.Battle;

/// <summary>Who stands where. Distances are measured along the line; equals keep the order in which they came.</summary>
public sealed partial class CharacterManager
{
    private const float SamePlace = 0.1f;

    /// <summary>Who is taken first.</summary>
    public enum GetCharacterType
    {
        Random = 0,
        Near = 1,
        Far = 2,
        LowBlood = 3,
        HighBlood = 4,
        LowBloodPercent = 5,
        HighBloodPercent = 6,
    }

    /// <summary>A side's living list: it changes whenever somebody comes or falls.</summary>
    public List<Character> GetCharactersListStandPoint(int standPoint) => sides[standPoint];

    /// <summary>The nearest of a side who is not as far away as <paramref name="range"/>; null when there is none.</summary>
    public Character? GetClosestCharacter(Character owner, float range, int standPoint)
    {
        var side = sides[standPoint];
        Character? closest = null;
        float x = owner.pos.X;
        for (int i = 0; i < side.Count; i++)
        {
            float distance = MathF.Abs(side[i].pos.X - x);
            if (distance >= range || side[i].isDie)
                continue;
            (closest, range) = (side[i], distance);
        }
        return closest;
    }

    public bool IsGetClosestCharacter(Character owner, float range, int standPoint) => GetClosestCharacter(owner, range, standPoint) is not null;

    /// <summary>So many of a side within reach, in the order that the rule gives.</summary>
    public List<Character> GetCharacterList(Character owner, int number, int standPoint, GetCharacterType type, float distance)
    {
        List<Character> found = [];
        FillCharacterList(found, owner, number, standPoint, type, distance);
        return found;
    }

    /// <summary>The same into a list of the caller's, so that whoever asks all the time leaves nothing behind.</summary>
    public void FillCharacterList(List<Character> found, Character owner, int number, int standPoint, GetCharacterType type, float distance)
    {
        found.Clear();
        var side = sides[standPoint];
        float x = owner.pos.X;
        for (int i = 0; i < side.Count; i++)
            if (MathF.Abs(side[i].pos.X - x) <= distance)
                found.Add(side[i]);
        Arrange(found, type, x);
        if (found.Count > number)
            found.RemoveRange(Math.Max(0, number), found.Count - Math.Max(0, number));
    }

    /// <summary>Those of the owner's own side who stand where it stands, itself among them.</summary>
    public List<Character> GetSamePosCharacterList(Character owner) =>
        sides[owner.standPoint].FindAll(other => MathF.Abs(other.pos.X - owner.pos.X) < SamePlace);

    public Character? GetCharacterByGuid(ulong guid)
    {
        foreach (var side in sides)
            for (int i = 0; i < side.Count; i++)
                if (side[i] is LocalHero hero && hero.guid == guid)
                    return hero;
        return null;
    }

    /// <summary>The one of a side who stands farthest to the right.</summary>
    public Character? GetLeader(int standPoint)
    {
        var side = sides[standPoint];
        Character? leader = null;
        for (int i = 0; i < side.Count; i++)
            if (leader is null || side[i].pos.X > leader.pos.X)
                leader = side[i];
        return leader;
    }

    private static void Arrange(List<Character> characters, GetCharacterType type, float x)
    {
        switch (type)
        {
            case GetCharacterType.Random:
                HotFixMode.Battle.Dice.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(characters));
                break;
            case GetCharacterType.Near:
                Sort(characters, x, static (character, x) => MathF.Abs(character.pos.X - x));
                break;
            case GetCharacterType.Far:
                Sort(characters, x, static (character, x) => -MathF.Abs(character.pos.X - x));
                break;
            case GetCharacterType.LowBlood:
                Sort(characters, x, static (character, _) => character.hp);
                break;
            case GetCharacterType.HighBlood:
                Sort(characters, x, static (character, _) => -character.hp);
                break;
            case GetCharacterType.LowBloodPercent:
                Sort(characters, x, static (character, _) => character.hpPercent);
                break;
            case GetCharacterType.HighBloodPercent:
                Sort(characters, x, static (character, _) => -character.hpPercent);
                break;
        }
    }

    /// <summary>Sorts by insertion: sides are small, equals stay as they are, and nothing is allocated.</summary>
    private static void Sort<T>(List<Character> characters, T by, Func<Character, T, double> key)
    {
        for (int i = 1; i < characters.Count; i++)
        {
            var moving = characters[i];
            double value = key(moving, by);
            int place = i;
            for (; place > 0 && key(characters[place - 1], by) > value; place--)
                characters[place] = characters[place - 1];
            characters[place] = moving;
        }
    }
}
