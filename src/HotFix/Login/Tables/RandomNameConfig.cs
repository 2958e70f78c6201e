namespace HotFix.Kestrav;

/// <summary>Parts of which random names are made, for one language.</summary>
[Table("a_type_rand_name.txt")]
public sealed class RandomNameConfig : DataTableRow
{
    [Column("language_id")] public int language_id;
    [Column("first_name")] public string firstName = "";
    [Column("second_name")] public string secondName = "";
    [Column("third_name")] public string thirdName = "";
}
