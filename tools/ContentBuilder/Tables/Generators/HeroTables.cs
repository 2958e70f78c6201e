namespace ContentBuilder.Tables;

/// <summary>Every character's row, each devil with its advanced form, and the passives and talents of the devils.</summary>
internal static class HeroTables
{
    /// <summary>Goes for the opponents at once.</summary>
    private const string Fighter = "fighter";

    /// <summary>Lets them come.</summary>
    private const string Waiting = "boss";

    private const double CaptainSize = 1.25;

    public static IEnumerable<(string Name, TableWriter Table)> Generate(DesignerSource source)
    {
        yield return ("a_type_hero.txt", Heroes(source));
        yield return ("a_type_hero_passive.txt", Passives(source));
        yield return ("a_type_hero_talent.txt", Talents(source));
    }

    private static TableWriter Heroes(DesignerSource source)
    {
        var table = new TableWriter(
            "id,kind,grade,type,quality,advance,attack_id,attack_distance,skill_id,skill_distance,star,art_id,battle_jason," +
            "p0,p2,p4,p6,p8,p10,p13,p14,zoom,advance_id,initial_id");
        foreach (var character in source.Characters)
        {
            Add(table, source, character, character.Id, 0, 1, character.Skill);
            if (character.CaptainId != 0)
                Add(table, source, character with { Zoom = character.Zoom * CaptainSize }, character.CaptainId, 0, 1, character.Skill);
            if (character.Role == CharacterRole.Devil)
                Add(table, source, character, character.AdvancedId, 1, source.Number("advanced_strength"), character.AdvancedSkill);
        }

        return table;
    }

    private static void Add(TableWriter table, DesignerSource source, Character character, int id, int advance, double strength, int skill)
    {
        var kind = source.FightingKind(character.Type);
        bool devil = character.Role == CharacterRole.Devil;
        bool leads = character.Role == CharacterRole.Kingdom && id != character.Id || character.IsBoss;
        // Each stops a little elsewhere, so that a crowd can be told apart.
        int reach = kind.Number("reach") * (100 + (character.Id % 10 * 4)) / 100;
        table.Add(
            id, (int)character.Role, character.Grade, character.Type, character.Rarity, advance,
            kind.Number("attack_skill"), reach, skill, Math.Max(kind.Number("skill_reach"), reach * 13 / 10), devil ? character.Rarity + advance : 0,
            advance == 0 ? character.Id : id, leads ? Waiting : Fighter,
            Math.Round(character.Hp * strength), source.WholeNumber("magic"), Math.Round(character.Attack * strength), Math.Round(character.Defence * strength),
            kind.Number("attacks_per_1000s"), kind.Number("walk"), source.WholeNumber("critical_chance"), source.WholeNumber("critical_damage"),
            // An advanced form is drawn a size larger already.
            Math.Round(character.Zoom * (1 - (0.08 * advance)), 2),
            devil ? character.AdvancedId : id, leads ? id : character.Id);
    }

    private static TableWriter Passives(DesignerSource source)
    {
        var table = new TableWriter("id,hero_id,type,level,passive_skill");
        var plan = source.Read("passives");
        int id = 1;
        foreach (var devil in source.Characters.Where(character => character.Role == CharacterRole.Devil))
        {
            foreach (int hero in new[] { devil.Id, devil.AdvancedId })
            {
                // A devil's later passives come with its rarity, so a rare one keeps growing after a common one is done.
                foreach (var row in plan.Where(row => row.Number("kind") == devil.Type && row.Number("from_rarity") <= devil.Rarity))
                    table.Add(id++, hero, row.Number("grown_by"), row.Number("level"), row.Number("passive"));
            }
        }

        return table;
    }

    private static TableWriter Talents(DesignerSource source)
    {
        var table = new TableWriter("hero_id,evolution,activation_type,description,description_call,target,activation_value");
        var talents = source.Read("talents");
        foreach (var devil in source.Characters.Where(character => character.Role == CharacterRole.Devil))
        {
            // The fusion preview prints the first row of an evolution among both ids, the devil takes the first with
            // its own: so the words stand before the numbers, under the other id.
            foreach (var row in talents.Where(row => row.Number("kind") == devil.Type))
            {
                int evolution = row.Number("evolution");
                table.Add(devil.AdvancedId, evolution, -1, row.Text("text"), row.Number("text_value"), 0, 0);
                if (row.Number("attribute") >= 0)
                    table.Add(devil.Id, evolution, row.Number("attribute"), row.Text("text"), row.Number("text_value"), 0, row.Number("value"));
            }
        }

        return table;
    }
}
