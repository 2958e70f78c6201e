/*
 * Carries one row of a_type_function.txt, each column matched to its field by the name in the
 * attribute.
 */
namespace HotFix.Kestrav;

/// <summary>A time-limited function.</summary>
[Table("a_type_function.txt", Key = "id")]
public sealed class FunctionConfig : IdentifiedRow
{
    [Column("function_type")] public string function_type = "";
    [Column("time_type")] public int time_type;

    /// <summary>Seconds.</summary>
    [Column("time")] public int time;
}
