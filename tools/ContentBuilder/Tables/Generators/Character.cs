namespace ContentBuilder.Tables;

/// <summary>One inhabitant of the game as the designer describes it: a merge unit, a devil, or somebody of the tidy kingdom.</summary>
internal sealed record Character(
    int Id, CharacterRole Role, string Family, int Type, int Rarity, int Grade, int Hp, int Attack, int Defence, int Skill, double Zoom)
{
    private const int AdvancedOffset = 500;
    private const int CaptainOffset = 100;
    private const int FirstBoss = 201000;

    /// <summary>A devil's advanced form has the same place in the ids, 500 further on.</summary>
    public int AdvancedId => Role == CharacterRole.Devil ? Id + AdvancedOffset : 0;

    /// <summary>Somebody who leads only now and then: a row of its own, larger and calmer, with the same figure.</summary>
    public int CaptainId => Role == CharacterRole.Kingdom && !IsBoss ? Id + CaptainOffset : 0;

    public bool IsBoss => Id > FirstBoss;

    public int AdvancedSkill => Skill + AdvancedOffset;

    public static Character From(SourceRow row) => new(
        row.Number("id"),
        (CharacterRole)row.Number("kind"),
        row.Text("family"),
        row.Number("type"),
        row.Number("quality"),
        row.Number("grade"),
        row.Number("hp"),
        row.Number("attack"),
        row.Number("defence"),
        row.Number("skill"),
        row.Decimal("zoom"));
}

/// <summary>The kinds of hero rows; the values are the table's.</summary>
internal enum CharacterRole
{
    MergeUnit = 0,
    Devil = 1,
    Kingdom = 2,
}
