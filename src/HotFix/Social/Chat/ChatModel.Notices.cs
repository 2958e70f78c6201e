/*
 * Fetches the notices for the current language and channel from the web server and sorts them into
 * notice board pages and lines of the system channel. SendGameNotice asks and parses, and
 * TakeNotices stores the result and raises GameNoticeReturn, on which the chat window redraws its
 * system tab. The lines are also remembered in noticeLines, so that a later answer can replace
 * them and a login can put them before the loaded history again.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the server tells everybody before they play: pages of the notice board, and lines of the system's channel.</summary>
public sealed partial class ChatModel
{
    /// <summary>
    /// Page and Line are the values of "Type" that are understood; notices of another type are
    /// skipped.
    /// </summary>
    private const int Page = 1;
    private const int Line = 2;
    private const string Heading = "@@";

    private readonly List<ChatMessageNty> noticeLines = [];

    /// <summary>The pages of the notice board, in their order.</summary>
    public List<NoticeData> noticeDataList { get; private set; } = [];

    /// <summary>One page of the notice board.</summary>
    public sealed record NoticeData(string tabTitle, string? contentTitle, string contentText, int order);

    /// <summary>Notices are written in every language.</summary>
    public override void OnLanguageChanged()
    {
        base.OnLanguageChanged();
        SendGameNoticePack();
    }

    /// <summary>Asks for the notices. <see cref="UINotifyEvent.GameNoticeReturn"/> follows when there are any news of them.</summary>
    public void SendGameNoticePack() => SendGameNotice(encryption: false).Forget();

    /// <param name="encryption">Packs what is asked, which other servers may want. It hides nothing.</param>
    private async Task SendGameNotice(bool encryption)
    {
        int channel = HotFixMode.GameModel.GetModel<AccountModel>().channel;
        string query = string.Create(CultureInfo.InvariantCulture, $"language={(int)HotFixMode.Localization.Language}&channel={channel}");
        string page = encryption ? "/gamenoticex?" + Convert.ToBase64String(Encoding.UTF8.GetBytes(query)) : "/gamenotice?" + query;
        // If the request fails, the old notices stay and no event is raised.
        var answer = await GameEngine.Current.Web.ReadText(global::GameFramework.Kestrav.GlobalVariable.GetServerUrl(page));
        if (!answer.Succeeded)
            return;
        try
        {
            using var json = JsonDocument.Parse(answer.Text);
            // The elements belong to the document, which is disposed at the end of this block.
            // TakeNotices therefore has to finish with them before it returns and may keep only
            // the strings and numbers it has read.
            if (json.RootElement.GetProperty("RetCode").GetInt32() == 0)
                TakeNotices([.. json.RootElement.GetProperty("NoticeList").EnumerateArray()]);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            EXDebug.Log("The notices can't be read: " + error.Message);
        }
    }

    /// <summary>
    /// Both lists are complete before any shared state is touched, so a notice that can't be read
    /// throws here and leaves the old ones in place.
    /// </summary>
    private void TakeNotices(JsonElement[] notices)
    {
        var pages = new List<NoticeData>();
        var lines = new List<ChatMessageNty>();
        foreach (var notice in notices)
        {
            int type = notice.GetProperty("Type").GetInt32();
            if (type is not (Page or Line))
                continue;
            // The text holds a written-out backslash and letter, which become a real line break or
            // no-break space here.
            string content = notice.GetProperty("Content").GetString()!.Replace("\\n", "\n", StringComparison.Ordinal).Replace("\\u00A0", "\u00A0", StringComparison.Ordinal);
            switch (type)
            {
                case Page:
                    string title = notice.GetProperty("Title").GetString()!.Replace("\\n", "\n", StringComparison.Ordinal);
                    int order = notice.GetProperty("Sequence").GetInt32();
                    pages.Add(content.Split(Heading) is [var heading, var text, ..] ? new NoticeData(title, heading, text, order) : new NoticeData(title, null, content, order));
                    break;
                case Line:
                    lines.Add(new ChatMessageNty { ChatChl = (int)EChatChannel.CHL_ROLLTIP, SrcName = ChatLine.Plain, Content = content });
                    break;
            }
        }
        // The sort is stable: pages with the same Sequence stay in the order in which they came.
        noticeDataList = [.. pages.OrderBy(static page => page.order)];
        // This must come before the Clear, because the old lines are recognised by looking them up
        // in noticeLines.
        system.Lines.RemoveAll(noticeLines.Contains);
        noticeLines.Clear();
        noticeLines.AddRange(lines);
        system.Lines.InsertRange(0, noticeLines);
        SendViewEvent(UINotifyEvent.GameNoticeReturn);
    }
}
