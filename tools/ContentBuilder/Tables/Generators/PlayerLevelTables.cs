/*
 * Writes two tables from one pass over the levels each: the experience curve, and the rewards with
 * their gift, bonus and frame. The rewards run to level 200, twice as far as the experience table.
 */
namespace ContentBuilder.Tables;

/// <summary>The player's own levels: the experience each needs in all, and the gift it brings.</summary>
internal static class PlayerLevelTables
{
    private const int Levels = 100;
    private const int RewardedLevels = 200;
    private const int Diamond = 4;
    private const int FirstFrame = 101;
    private const int LastFrame = 106;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        var levels = new TableWriter("level,exp");
        // The total grows with the square of the levels gained: level 1 needs nothing, level 3
        // four times level_experience.
        for (int level = 1; level <= Levels; level++)
            levels.Add(level, source.Number("level_experience") * (level - 1) * (level - 1));

        var rewards = new TableWriter("level,video_magicka,magicka_ratio,gift_id,gift_number,frame");
        var gifts = source.Read("level-gifts").ToDictionary(row => row.Number("level"));
        for (int level = 1; level <= RewardedLevels; level++)
        {
            // Whole tens count: levels 1 to 9 give frame 101, level 10 gives 102, and from 50 on
            // it stays 106.
            int frame = Math.Min(LastFrame, FirstFrame + (level / 10));
            double magina = source.Number("video_magina") * level;
            // Level 1 has no bonus, and from level 101 on it stays at 100 times the base.
            double bonus = source.Number("mall_magina_bonus") * Math.Min(level - 1, Levels);
            // A level without a row in the gifts source brings 10 of the Diamond object.
            if (gifts.TryGetValue(level, out var gift))
                rewards.Add(level, magina, bonus, gift.Number("gift"), gift.Number("number"), frame);
            else
                rewards.Add(level, magina, bonus, Diamond, 10, frame);
        }

        yield return ("a_type_player_level.txt", levels);
        yield return ("a_type_player_level_reward.txt", rewards);
    }
}
