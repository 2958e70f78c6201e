namespace HotFix.Kestrav;

/// <summary>A number that the rules of the game use, known by its id.</summary>
[Table("a_type_game_default.txt", Key = "id")]
[RequiredRows(typeof(GameParameter))]
public sealed class DefaultConfig : IdentifiedRow
{
    [Column("parameter")] public int parameter;
}
