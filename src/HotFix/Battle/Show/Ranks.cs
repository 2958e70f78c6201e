using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>
/// Decides where and how large fighters are drawn, so that each can be told apart: in two rows, with room to the neighbours, both sides
/// a little apart. Only the eye sees it; the rules know nothing but <see cref="Character.pos"/>. Distances are those of the world.
/// </summary>
public sealed class Ranks
{
    /// <summary>Where the feet of both rows stand.</summary>
    private const float FrontY = 0.05f, BackY = 0.5f;

    /// <summary>Half of the room that somebody likes to have, as a share of the figure's width.</summary>
    private const float Roomy = 0.42f;
    private const float LeastHalf = 0.5f, MostHalf = 1.3f;

    /// <summary>So much of that room is enough beside somebody of the other row.</summary>
    private const float OtherRow = 0.9f;

    /// <summary>Who gets so far ahead of somebody changes places with him; with less, two would do so all the time.</summary>
    private const float Ahead = 0.5f;

    /// <summary>Air between both fronts.</summary>
    private const float Gap = 0.4f;

    /// <summary>Who moves together keeps so much of his distance to the others, and takes it from the empty ground before him.</summary>
    private const float LeastNarrow = 0.6f, OwnGround = 0.5f;

    /// <summary>How far from the camera the screen ends, and from where on nobody counts yet.</summary>
    private const float Edge = 5.4f, Sight = 6.4f;

    // The broader side pushes the line between both out of the middle of the screen.
    private const float Push = 0.3f, MostPush = 1.3f, MostShift = 1.2f;

    /// <summary>From this distance on both sides fight from afar, and the line stays where it is.</summary>
    private const float Afar = 3, Near = 1.5f;

    // How quickly somebody and the line get where they belong, and the quickest that anybody slides.
    private const float Haste = 6, LineHaste = 1.5f, MostSpeed = 3;

    /// <summary>A way that is worth a step, and one that is as good as done.</summary>
    private const float WorthStep = 0.35f, Arrived = 0.05f;

    // A hop is as high and long as one of a walk.
    private const float HopHeight = 0.12f, HopTime = 0.32f;

    /// <summary>The largest that figures get: devils of few and of many, and bosses.</summary>
    private const float TallAmongFew = 2.15f, TallInCrowd = 1.85f, TallBoss = 2.45f;
    private const int Crowd = 5;

    /// <summary>Both sides from the front to the back.</summary>
    private readonly List<Fighter>[] sides = [[], []];

    /// <summary>The most devils that have been seen since the field was empty.</summary>
    private int most;

    /// <summary>How large that lets everybody be, as a multiple of their own size, and how tall at most. Both change slowly.</summary>
    private float size = 1, tallest = TallInCrowd;

    /// <summary>How far the line between both sides is moved to the right.</summary>
    private float shift;

    /// <summary>Whether somebody is seen in the back row. On the way there he is from its middle on.</summary>
    public static bool IsBehind(Character character) => character.pos.Y + character.Aside.Y > (FrontY + BackY) / 2;

    public void OnUpdate(CharacterManager characters, float cameraX)
    {
        var (devils, enemies) = (sides[0], sides[1]);
        Arrange(devils, characters.GetCharactersListStandPoint(0), 1);
        Arrange(enemies, characters.GetCharactersListStandPoint(1), -1);
        if (devils.Count + enemies.Count == 0)
        {
            most = 0;
            return;
        }
        most = Math.Max(most, devils.Count);
        size += (most switch { <= 1 => 1.45f, 2 => 1.3f, 3 => 1.18f, 4 => 1.08f, _ => 1 } - size) * Ease(Haste);
        tallest += ((most >= Crowd ? TallInCrowd : TallAmongFew) - tallest) * Ease(Haste);

        // While the devils walk, whoever waits for them stays on his ground.
        bool isFight = devils.Exists(static devil => !devil.IsWalking);
        float retreat = 0;
        if (devils.Count > 0 && enemies.Count > 0)
        {
            retreat = MathF.Max(0, (devils[0].Half + enemies[0].Half + Gap - (enemies[0].Who.pos.X - devils[0].Who.pos.X)) / 2);
            if (isFight)
                MoveLine(devils, enemies, cameraX);
        }
        Spread(devils, 1, retreat - shift, cameraX, isFight);
        Spread(enemies, -1, retreat + shift, cameraX, isFight);
    }

    private static float Ease(float haste) => 1 - MathF.Exp(-haste * GlobalVariable.battleDeltaTime);

    /// <summary>Brings a side in order. Neighbours stand in different rows, and whoever overtakes somebody takes over his.</summary>
    private static void Arrange(List<Fighter> ranks, List<Character> side, int way)
    {
        for (int i = ranks.Count - 1; i >= 0; i--)
            if (!side.Contains(ranks[i].Who))
                ranks.RemoveAt(i);
        for (int i = 0; i < side.Count; i++)
            if (Find(ranks, side[i]) is null)
                ranks.Add(new Fighter(side[i]) { IsBehind = ranks is [.., { IsBehind: false }] });
        for (int i = 1; i < ranks.Count; i++)
        {
            for (int k = i; k > 0 && (ranks[k].Who.pos.X - ranks[k - 1].Who.pos.X) * way > Ahead; k--)
            {
                (ranks[k], ranks[k - 1]) = (ranks[k - 1], ranks[k]);
                (ranks[k].IsBehind, ranks[k - 1].IsBehind) = (ranks[k - 1].IsBehind, ranks[k].IsBehind);
            }
        }
    }

    // Asked for everybody in each frame, so without anything to collect afterwards.
    private static Fighter? Find(List<Fighter> ranks, Character character)
    {
        foreach (var fighter in ranks)
            if (fighter.Who == character)
                return fighter;
        return null;
    }

    /// <summary>The line is the middle of the screen, out of which the broader side pushes it. Those who fight from afar have all the room between them.</summary>
    private void MoveLine(List<Fighter> devils, List<Fighter> enemies, float cameraX)
    {
        float broader = 0;
        foreach (var devil in devils)
            broader += devil.Half;
        bool isAnybodyNear = false;
        foreach (var enemy in enemies)
        {
            if (enemy.Who.pos.X - cameraX >= Sight)
                continue;
            broader -= enemy.Half;
            isAnybodyNear = true;
        }
        if (!isAnybodyNear)
            return;
        var (devil0, enemy0) = (devils[0].Who.pos.X, enemies[0].Who.pos.X);
        float middle = (((enemy0 + devil0) / 2) - cameraX) * Math.Clamp((Afar - (enemy0 - devil0)) / Near, 0, 1);
        float line = Math.Clamp(broader * Push, -MostPush / 3, MostPush);
        shift += (Math.Clamp(line - middle, -MostShift, MostShift) - shift) * Ease(LineHaste);
    }

    /// <summary>Finds room for each, from the front on. A side that is too broad for its part of the screen moves together evenly.</summary>
    /// <param name="way">Where the side looks: 1 to the right, -1 to the left. All places are reckoned as ways back from the camera.</param>
    private void Spread(List<Fighter> ranks, int way, float retreat, float cameraX, bool isFight)
    {
        if (ranks.Count == 0)
            return;
        float last = 0, edge = Edge;
        for (int i = 0; i < ranks.Count; i++)
        {
            var fighter = ranks[i];
            fighter.Rule = (cameraX - fighter.Who.pos.X) * way;
            fighter.Back = FindRoom(ranks, i, fighter.Rule + retreat);
            // Who still walks in isn't pulled; the devils always do, and only their last one would be cut off.
            bool counts = way > 0 || (isFight && !fighter.IsWalking);
            if (counts && fighter.Rule < Sight && fighter.Back > last)
                (last, edge) = (fighter.Back, Edge - fighter.Half);
        }

        float first = ranks[0].Back;
        // The devils come in from the left, where nobody pulls them.
        bool isTooBroad = last > edge && (way < 0 || first < edge);
        float start = isTooBroad ? MathF.Min(first, MathF.Max(OwnGround, edge - ((last - first) * LeastNarrow))) : first;
        float narrow = isTooBroad && last > first ? (edge - start) / (last - first) : 1;
        foreach (var fighter in ranks)
        {
            float back = fighter.Rule < Sight ? start + ((fighter.Back - first) * narrow) : fighter.Back;
            var aside = new Vector2((fighter.Rule - back) * way, (fighter.IsBehind ? BackY : FrontY) - fighter.Who.pos.Y);
            fighter.Who.StepAside(fighter.Approach(aside), fighter.Hop(), GetSize(fighter.Who));
        }
    }

    /// <summary>The first place from there on that is clear of all who stand before this one.</summary>
    private static float FindRoom(List<Fighter> ranks, int index, float back)
    {
        const float Touching = 0.001f;
        var fighter = ranks[index];
        for (int i = 0; i < index; i++)
        {
            float room = (ranks[i].Half + fighter.Half) * (ranks[i].IsBehind == fighter.IsBehind ? 1 : OtherRow);
            if (MathF.Abs(ranks[i].Back - back) >= room - Touching)
                continue;
            back = ranks[i].Back + room;
            i = -1;
        }
        return back;
    }

    /// <summary>Few fighters are large.</summary>
    private float GetSize(Character who)
    {
        float limit = who.type == CharacterType.Boss ? TallBoss : tallest;
        return MathF.Min(size, limit * who.Size / MathF.Max(0.1f, who.bound.Y));
    }

    private sealed class Fighter(Character who)
    {
        private bool isStepping;
        private float hop;

        public Character Who => who;

        public bool IsBehind { get; set; }

        /// <summary>How far back from the camera the rules see him, and how far he is drawn.</summary>
        public float Rule { get; set; }

        public float Back { get; set; }

        public float Half => Math.Clamp(who.bound.X * Roomy, LeastHalf, MostHalf);

        public bool IsWalking => who.GetCurrentMotionType() == CharacterMotionType.Walk;

        /// <summary>Who stands stays where he is until it is worth a step, and nobody slides quicker than he walks.</summary>
        public Vector2 Approach(Vector2 aside)
        {
            var way = aside - who.Aside;
            float length = way.Length();
            isStepping = IsWalking || length > (isStepping ? Arrived : WorthStep);
            return isStepping && length > 0
                ? who.Aside + (way / length * MathF.Min(length * Ease(Haste), MostSpeed * GlobalVariable.battleDeltaTime))
                : who.Aside;
        }

        /// <summary>How high he is drawn: whoever steps aside while his legs do something else hops there, and always lands.</summary>
        public float Hop()
        {
            if (hop > 0 || (isStepping && !IsWalking))
                hop += GlobalVariable.battleDeltaTime / HopTime;
            if (hop >= 1)
                hop = 0;
            return MathF.Sin(hop * MathF.PI) * HopHeight;
        }
    }
}
