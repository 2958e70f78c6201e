namespace HotFix.Kestrav;

/// <summary>A number that the rules of the game use, known by its id.</summary>
[Table("a_type_game_default.txt", Key = "id")]
[RequiredRows(1, 2, 3, 4, 6, 7, 8, 11, 48, 49, 51, 53, 55, 56, 57, 58, 78, 79, 88, 90, 91, 94, 95, 96, 97, 104, 123,
    201, 202, 203, 210, 211, 910, 911, 912, 913, 914, 915, 916, 917, 918, 919, 920, 921, 922, 923, 924, 925, 926, 927, 928, 929,
    930, 931, 932, 933, 934, 935, 936, 939, 940, 941, 942, 943, 951, 952, 953, 954, 955, 956, 957, 958, 959, 960, 961, 962)]
public sealed class DefaultConfig : IdentifiedRow
{
    [Column("parameter")] public int parameter;
}
