namespace HotFix.Kestrav;

/// <summary>A kind of mail.</summary>
[Table("a_type_mail.txt", Key = "id")]
[TextKey("mail_title_{0}")]
[TextKey("mail_content_{0}")]
public sealed class InboxConfig : IdentifiedRow
{
    /// <summary>The colour of the title.</summary>
    [Column("type")] public int type;

    [Column("title")] public string title = "";
    [Column("content")] public string content = "";
    [Column("sender")] public string sender = "";

    /// <summary>Seconds until the mail is thrown away.</summary>
    [Column("time")] public ulong time;
}
