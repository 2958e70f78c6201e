/*
 * Simulates a player over many stages, so that the pace of the game can be measured in minutes,
 * defeats and rebirths. Every call of PlayStage is one round: it turns the time played so far into
 * summons, sorts the devils, spends gold and souls on a line-up, lets the real battle run in the
 * BattleField and books time, gold and the next stage. The purses, the devils, the summon count
 * and the best stage live in fields and carry over from round to round, so the rounds have to be
 * played one after the other on the same field.
 */
using HotFix.Kestrav.Battle;
using LocalServer;
using LocalServer.MainScreen;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>
/// Somebody who plays from the first minute on, with the real battles: summons whenever there is energy, merges everything, lets the
/// strongest fight, and spends gold and souls on them, the cheapest level first. Reborn when the wall holds.
/// </summary>
internal sealed class SimplePlayer(BattleField field)
{
    private const int HighestGrade = 10;
    private const int FirstDevil = 102002;
    private const int FirstUnit = 100000;
    private const int GoldLevels = 60;
    private const int SoulLevels = 50;
    private const int RebirthStage = 40;
    private const int Patience = 4;

    /// <summary>The cut, and what hands need that aren't a machine's.</summary>
    private const double SecondsBetweenStages = 5;

    /// <summary>
    /// The fixed seed makes the hatched devils the same in repeated runs.
    /// </summary>
    private readonly Random random = new(3);
    private readonly IReadOnlyDictionary<int, int> parameters = field.Player.defaultParam;
    private readonly CharacterModel heroes = HotFixMode.GameModel.GetModel<CharacterModel>();
    private readonly CompoundModel board = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly IReadOnlyList<SummonRule> rules = new GameTables(new ServerSettings()).Rows<SummonRule>();
    private readonly List<HeroItem> devils = [];
    private double gold;
    private double souls;
    private double seconds;
    private int summons;
    private int best;

    /// <summary>What stands on the board, counted in units of the first grade: each bit is a unit of its grade.</summary>
    private int units;

    public int Stage { get; private set; } = 1;

    public int Rebirths { get; private set; }

    /// <summary>Defeats since the last victory.</summary>
    public int Losses { get; private set; }

    public double Minutes => seconds / 60;

    public void PlayStage()
    {
        best = Math.Max(best, Stage);
        Summon();
        // Strongest first, because LineUp takes from the front and keeps the first devil of a
        // kind, which is then the best one.
        devils.Sort((a, b) => Worth(b).CompareTo(Worth(a)));
        Place(LineUp());
        var level = field.Begin(Stage);
        bool? won = field.Fight(120);
        seconds += level.battleTime + SecondsBetweenStages;
        // A fallen boss pays two drops and a monster one: five monsters and a boss at a drop of 10
        // bring 70 gold. It is booked after a defeat too.
        gold += level.CalculateGoldDrop() * field.News.Where(static news => news.Kind == BattleNotifyEvent.RoleDie).Sum(static news => news.Param switch { Boss => 2, Monster => 1, _ => 0 });
        // Anything but true counts as a defeat, also a fight that has no result. After a rebirth
        // the old best stage shortens the way by whole divisions: with best 45, stage 5 and
        // StagesForJump 10, the next stage is 5 + 1 + 4 = 10.
        if (won == true)
            (Stage, Losses) = (Stage + 1 + ((best - Stage) / parameters[GameParameter.StagesForJump]), 0);
        else if (++Losses >= Patience && Stage > RebirthStage)
            Reborn();
    }

    /// <summary>
    /// A place opens once a stage beyond its best_stage has been reached. Since best survives a
    /// rebirth, so do the places.
    /// </summary>
    private int Places => board.placesDic.Values.Count(place => place.best_stage < best);

    private void Reborn()
    {
        // Pays for the stages already passed, so it must run before Stage goes back to 1: at stage
        // 41 it sums stages 1 to 40.
        souls += Enumerable.Range(1, Stage - 1).Sum(stage => StageFormulas.SoulOfStage(stage, parameters));
        gold = 0;
        (Stage, Losses) = (1, 0);
        Rebirths++;
        // Gold levels are lost. Soul levels, devils, units and the best stage stay, which makes
        // the next life quicker.
        devils.ForEach(static devil => devil.goldlv = 0);
    }

    private void Summon()
    {
        // The total that the time played allows, not what is new: the energy at the start plus one
        // for every SummonInterval hundredths of a second. At an interval of 500, a minute adds
        // 12. The loop makes up the difference to summons.
        int possible = parameters[GameParameter.SummonEnergy] + (int)(seconds * 100 / parameters[GameParameter.SummonInterval]);
        for (; summons < possible; summons++)
            units += 1 << (rules.Count(rule => rule.from_merges <= summons) - 1);
        // Adding in units merges by itself, as two of a grade carry into the next bit. At 1 << 10
        // = 1024 units a devil hatches; 1030 units leave 6, one unit each of grades 2 and 3. The
        // first devil is fixed, later ones are drawn.
        for (; units >= 1 << HighestGrade; units -= 1 << HighestGrade)
            devils.Add(Unit(devils.Count == 0 ? FirstDevil : SummonRules.Hatch(1, HotFixMode.DataTable.LoadRows<ProbabilityConfig>(), random), 0));
    }

    /// <summary>
    /// Quality outweighs souls, because soul levels are bought only up to 50: quality 3 without
    /// souls (300) beats quality 2 with 50 (250).
    /// </summary>
    private double Worth(HeroItem devil) => (heroes.GetCharcterConfig(devil.heroid)!.quality * 100) + devil.soullv;

    private HeroItem[] LineUp()
    {
        List<HeroItem> chosen = [.. devils.DistinctBy(static devil => devil.heroid).Take(Places)];
        Raise(chosen, ref gold, GrowthFormulas.Gold);
        Raise(chosen, ref souls, GrowthFormulas.Soul);
        // Devils are raised before units fill the free places, so nothing is spent on units. They
        // join from the highest grade down, at most one of a grade.
        for (int grade = HighestGrade; grade >= 1 && chosen.Count < Places; grade--)
            if ((units & (1 << (grade - 1))) != 0)
                chosen.Add(Unit(FirstUnit + grade, 0));
        for (int i = 0; i < chosen.Count; i++)
            (chosen[i].pos, chosen[i].guid) = (i + 1, (ulong)i + 1);
        return [.. chosen];
    }

    /// <summary>
    /// Buys one level at a time for the lowest devil, so levels grow evenly: 3, 1, 1 becomes 3, 2,
    /// 2 after two purchases. It ends when the lowest has reached the limit, when the purse can't
    /// pay the next level, or at once for an empty list, where MinBy gives null. The purse is
    /// passed by ref so that the caller's field shrinks.
    /// </summary>
    private void Raise(List<HeroItem> chosen, ref double purse, int kind)
    {
        bool isGold = kind == GrowthFormulas.Gold;
        while (chosen.MinBy(Level) is { } next && Level(next) < (isGold ? GoldLevels : SoulLevels))
        {
            double cost = GrowthFormulas.Cost(Level(next), 1, kind, parameters);
            if (cost > purse)
                return;
            purse -= cost;
            if (isGold)
                next.goldlv++;
            else
                next.soullv++;
        }

        int Level(HeroItem devil) => isGold ? devil.goldlv : devil.soullv;
    }
}
