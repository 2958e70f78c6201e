namespace LocalServer.Modes;

/// <summary>The invented rivals of an arena group. They fight all week, so whoever stays away falls behind.</summary>
public static class ArenaGroup
{
    private const int BestScoreOfWeek = 700;
    private const int MoreInEachGrade = 100;
    private const int ScoreOfVictory = 22;

    /// <param name="place">1 for the best of them.</param>
    /// <param name="day">0 for Monday.</param>
    public static int ScoreOf(int place, int day, ArenaLevelConfig level) =>
        (BestScoreOfWeek + (MoreInEachGrade * level.level)) * (level.people - place) * (day + 1) / (level.people * GameTime.DaysOfWeek);

    /// <summary>What somebody with that score must have won, and how many fights it took him.</summary>
    public static (int Fights, int Victories) RecordOf(int place, int score)
    {
        int victories = (score + ScoreOfVictory - 1) / ScoreOfVictory;
        return (victories + (victories * (place % 7 + 2) / 12), victories);
    }

    /// <summary>The player's rank among them. Of equal ones he is the first.</summary>
    public static int RankOf(int score, int day, ArenaLevelConfig level) =>
        1 + Enumerable.Range(1, level.people - 1).Count(place => ScoreOf(place, day, level) > score);

    /// <summary>The place through all divisions: everybody in a higher one is ahead.</summary>
    public static int PlaceOfAll(int grade, int rank, IEnumerable<ArenaLevelConfig> levels) => rank + levels.Where(level => level.level > grade).Sum(level => level.people);

    /// <summary>What a fight changes. Fights that last longer than the table knows count like its longest.</summary>
    public static int Change(bool wins, bool againstHigher, int seconds, IReadOnlyList<ArenaScoreConfig> scores)
    {
        var rows = scores.Where(row => row.ranking == (againstHigher ? 1 : 0)).ToArray();
        var row = rows.FirstOrDefault(row => seconds <= row.time) ?? rows[^1];
        return wins ? row.win : row.lose;
    }
}
