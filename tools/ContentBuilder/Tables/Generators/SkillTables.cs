/*
 * Builds the skill table, the numbers for each skill level, and the costs of the levels. For each
 * row of the skills source, Generate looks up the shape that gives its look and timing, the
 * character who owns it, and the sound of that owner's family. AddSkill then writes the skill and
 * AddLevels its levels. A devil's active skill goes through both a second time, under the id of
 * the advanced form.
 */
namespace ContentBuilder.Tables;

/// <summary>Normal attacks and active skills, with their numbers for every skill level and what a level costs.</summary>
internal static class SkillTables
{
    private const int FirstActiveSkill = 400001;
    private const int HealFormula = 4;
    private const int NoSkeleton = 1;
    private const int HundredthsBetweenHits = 18;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        var skills = new TableWriter(
            "id,name,description,target,target_rules,target_number,judge_type,attack_number,release_atlas,release_animation,release_location," +
            "release_atlas_type,release_way,skill_type,damage_time,hit_atlas,hit_animation,hit_location,hit_way,hit_atlas_type,icon,attack_time," +
            "attack_damage,release_sound_time,release_sound,hit_sound_time,hit_sound,release_loop,hit_loop,animation_time,description_call," +
            "release_location_fix,release_speed,shake,shake_time,frame,release_follow");
        var levels = new TableWriter(
            "id,level,drains_mp,cd_time,coefficient,formula,buff,buff_judge,buff_odds,buff_target,buff_rules,buff_number,buff_time,buff_coefficient,buff_dely");
        var shapes = source.Read("skill-shapes").ToDictionary(row => row.Text("shape"));
        var familySounds = source.Read("families").ToDictionary(row => row.Text("family"), row => row.Text("sound"));
        // Characters with skill 0 stay out. A skill may have only one owner, since a repeated key
        // makes ToDictionary throw.
        var owners = source.Characters.Where(character => character.Skill > 0).ToDictionary(character => character.Skill);

        foreach (var skill in source.Read("skills"))
        {
            int id = skill.Number("id");
            if (!shapes.TryGetValue(skill.Text("shape"), out var shape))
                throw skill.Error($"there is no shape \"{skill.Text("shape")}\"");

            // A skill without an owner is no error; it takes the family "plain" for its effects
            // and sound.
            owners.TryGetValue(id, out var owner);
            string family = owner?.Family ?? "plain";
            string? sound = shape.Text("sound");
            // The word "family" is replaced by the sound of the owner's family through the out
            // parameter; any other value is used as it stands.
            if (sound == "family" && !familySounds.TryGetValue(family, out sound))
                throw skill.Error($"families.txt has no sound for \"{family}\"");

            AddSkill(skills, skill, shape, id, id, family, sound, 0);
            // Skills with lower ids get no level rows and no advanced form.
            if (id < FirstActiveSkill)
                continue;

            // Without an owner this is false, so past the next check the owner is known to exist.
            bool devil = owner?.Role == CharacterRole.Devil;
            AddLevels(levels, source, skill, id, 1, devil);
            if (!devil)
                continue;
            // The advanced skill keeps the texts and icon of the plain one through textId, and
            // carries its owner's rarity as frame.
            AddSkill(skills, skill, shape, owner!.AdvancedSkill, id, family, sound, owner.Rarity);
            AddLevels(levels, source, skill, owner.AdvancedSkill, source.Number("advanced_skill_strength"), true);
        }

        yield return ("a_type_skill.txt", skills);
        yield return ("a_type_skill_level_attribute.txt", levels);
        yield return ("a_type_skill_level_expend.txt", LevelCosts(source));
    }

    private static void AddSkill(TableWriter table, SourceRow skill, SourceRow shape, int id, int textId, string family, string sound, int frame)
    {
        int hits = skill.Number("hits");
        // "0" stands for no effect and must stay bare; otherwise the family is appended, as in
        // "slash_plain" for a shape effect "slash".
        string effect = shape.Text("effect") == "0" ? "0" : $"{shape.Text("effect")}_{family}";
        // The hit lists need one entry for each hit: three hits give 18 three times as attack_time
        // and 1 three times as attack_damage. Formula 4 alone sets skill_type to 1.
        table.Add(
            id, $"skill_name_{textId}", $"skill_desc_{textId}",
            skill.Number("target"), skill.Number("rule"), skill.Number("number"), 1, hits,
            1, effect, shape.Number("raised"), NoSkeleton, shape.Number("place"), skill.Number("formula") == HealFormula ? 1 : 0, shape.Number("hit_after"),
            1, shape.Text("hit_effect") == "0" ? "0" : $"{shape.Text("hit_effect")}_{family}", 1, 1, NoSkeleton,
            textId, Enumerable.Repeat(HundredthsBetweenHits, hits), Enumerable.Repeat(1, hits),
            0, sound, 0, shape.Text("hit_sound"), 0, 0, shape.Number("windup"), skill.Text("call"),
            "0+0", 9, shape.Text("shake"), 0, frame, shape.Number("follows"));
    }

    private static void AddLevels(TableWriter table, DesignerSource source, SourceRow skill, int id, double strength, bool grows)
    {
        // Level 0 is always written. A devil's skill goes on up to and including skill_levels, so
        // a value of 10 makes 11 rows.
        int last = grows ? source.WholeNumber("skill_levels") : 0;
        for (int level = 0; level <= last; level++)
        {
            // Power 120 with a step of 10 is 140 at level 2; times 100 and a strength of 1.5 it
            // becomes 21000.
            double power = (skill.Number("power") + (skill.Number("power_step") * level)) * 100 * strength;
            // The buff grows by a share of its base and ignores the strength: value 20 with growth
            // 0.1 gives 2600 at level 3.
            double buff = skill.Number("buff_value") * 100 * (1 + (source.Number("buff_growth") * level));
            table.Add(
                id, level, skill.Number("magic"), skill.Number("cooldown") * 100, Math.Round(power), skill.Number("formula"),
                skill.Number("buff"), 1, skill.Number("buff_odds") * 100, 0, 0, 0, skill.Number("buff_time") * 100, Math.Round(buff), 0);
        }
    }

    private static TableWriter LevelCosts(DesignerSource source)
    {
        var table = new TableWriter("level,magika_expend,card_cost");
        var cards = source.Read("skill-cards");
        for (int level = 0; level <= source.WholeNumber("skill_levels"); level++)
        {
            // A cost of 100 growing by 1.3 is 169 at level 2, and the table rounds it up to the
            // next 50, here 200.
            double magina = source.Number("skill_magina") * Math.Pow(source.Number("skill_magina_growth"), level);
            // Last takes the final row that fits, so the source must be sorted by from_level and
            // begin at 0. With rows from 0, 3 and 6, level 4 uses the one from 3.
            table.Add(level, (long)(Math.Ceiling(magina / 50) * 50), cards.Last(row => row.Number("from_level") <= level).Number("cards"));
        }

        return table;
    }
}
