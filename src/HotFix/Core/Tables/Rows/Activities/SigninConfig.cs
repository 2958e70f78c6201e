namespace HotFix.Kestrav;

/// <summary>The reward of a day of signing in.</summary>
[Table("a_type_sign.txt", Key = "id")]
public sealed class SigninConfig : IdentifiedRow
{
    [Column("accumulated_if")] public int accumulate;
    [Column("round")] public int round;
    [Column("day")] public int day;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number")] public int num;
    [Column("box_id"), References(typeof(DropShowConfig), "drop_id")] public int box_id;
}
