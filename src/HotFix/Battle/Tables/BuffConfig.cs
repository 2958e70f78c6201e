namespace HotFix.Kestrav;

/// <summary>A buff: the attribute it changes and how it looks.</summary>
[Table("a_type_buff.txt", Key = "id")]
[RequiredRows(3001)]
public sealed class BuffConfig : IdentifiedRow
{
    [Column("type")] public int type;
    [Column("extension_type")] public int extensionType;
    [Column("superposition")] public int superposition;
    [Column("logo")] public int logo;
    [Column("art_id")] public string art_id = "";
    [Column("loop")] public int loop;
}
