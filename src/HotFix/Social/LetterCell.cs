/*
 * Fills one cloned widget with a letter's title, words, remaining time and rewards, then counts
 * the time down. The constructor does the filling once; afterwards the owner calls CountDown once
 * a second and Destroy when the letter goes. Title and words are localized formats whose keys end
 * in the kind's ID, and the parts between the bars in the server's text are their arguments.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>A letter in the inbox. Its words are its kind's, filled with what the server sent.</summary>
public sealed class LetterCell
{
    private const int MostRewards = 4;
    private const int MostArguments = 4;
    private const long Hour = 3600;
    private const long Day = 24 * Hour;
    private const long Month = 30 * Day;

    /// <summary>Kinds that begin with a division of the arena, which has a letter.</summary>
    private static readonly int[] ArenaLetters = [2, 12];

    private readonly SceneObject widget;
    private long secondsLeft;

    /// <param name="config">Null for a kind that this version doesn't know: it can still be emptied.</param>
    public LetterCell(SceneObject widget, MailItem mail, InboxConfig? config)
    {
        this.widget = widget;
        // Capped before the cast, so that a huge time doesn't turn negative and count as nearly
        // over.
        secondsLeft = (long)Math.Min(mail.Time, long.MaxValue);
        EXTool.SetText(widget, "remainingTime", DescribeTime(secondsLeft));
        EXTool.SetText(widget, "title", config is null ? HotFixMode.Localization.Get("Main_Mail") : Fill("mail_title_", config.ID, mail.Title.Split('|')));
        EXTool.SetText(widget, "information", config is null ? "" : Fill("mail_content_", config.ID, NameDivision(config.ID, mail.Content.Split('|'))));
        if (GetColor(config?.type) is { } color && EXTool.GetReferceKey<Image>(widget, "emailTitle") is { } strip)
            strip.Color = color;
        ShowRewards(mail.Items);
    }

    /// <summary>A second has passed; true when it was the last one.</summary>
    public bool CountDown()
    {
        // Only the step from 1 to 0 answers true. After it the count goes on below zero and the
        // text stays at one minute.
        secondsLeft--;
        EXTool.SetText(widget, "remainingTime", DescribeTime(secondsLeft));
        return secondsLeft == 0;
    }

    public void Destroy() => widget.DestroyNow();

    /// <summary>
    /// Shows the largest unit that fits, rounded down: 7199 seconds are 1 hour, 90000 are 1 day.
    /// Below a minute it still says 1, never 0.
    /// </summary>
    public static string DescribeTime(long seconds) => seconds switch
    {
        < Hour => EXTool.Format("Inbox_12", Math.Max(1, seconds / 60)),
        < Day => EXTool.Format("Inbox_10", seconds / Hour),
        < Month => EXTool.Format("Inbox_9", seconds / Day),
        _ => EXTool.Format("Inbox_11", seconds / Month),
    };

    /// <summary>
    /// Kind 7 with "mail_title_" gives the key "mail_title_7". Five or more parts give no text at
    /// all rather than a format with some left out.
    /// </summary>
    private static string Fill(string text, int kind, string[] arguments) =>
        arguments.Length > MostArguments ? "" : EXTool.Format(text + kind.ToString(CultureInfo.InvariantCulture), arguments);

    /// <summary>
    /// For kinds 2 and 12, "4|10" becomes S and 10; a first part other than 1 to 4 stays as it is,
    /// and so do texts of three or more parts. The array is changed in place, and Split always
    /// gives it a first element.
    /// </summary>
    private static string[] NameDivision(int kind, string[] arguments)
    {
        if (ArenaLetters.Contains(kind) && arguments.Length <= 2)
            arguments[0] = arguments[0] switch { "4" => "S", "3" => "A", "2" => "B", "1" => "C", var other => other };
        return arguments;
    }

    /// <summary>
    /// Null, for a missing or unlisted type, leaves the strip the colour it has in the widget.
    /// </summary>
    private static Color? GetColor(int? type) => type switch
    {
        1 => Color.Parse("#FF9E04"),
        2 or 3 or 4 => Color.Parse("#66DD90"),
        5 or 6 or 7 => Color.Parse("#00A604"),
        _ => null,
    };

    private void ShowRewards(List<ItemData> items)
    {
        // The stamp goes by what the letter holds, not by what can be shown: a letter with only
        // unknown items gets neither stamp nor cells.
        EXTool.TrySetActive(EXTool.GetReferceKey(widget, "stamp"), items.Count == 0);
        if (EXTool.GetReferceKey(widget, "rewardItem") is not { } template)
            return;
        template.SetActive(false);
        // The four are taken before unknown items are skipped, so of five items with the second
        // unknown three are shown.
        foreach (var item in items.Take(MostRewards))
        {
            if (HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(item.ItemID) is not { } row)
                continue;
            var cell = EXTool.Clone(template, item.ItemID, show: false);
            EXTool.SetQualityBG(item.ItemID, cell.GetComponent<Image>());
            EXTool.ShowIcon(EXTool.GetReferceKey<Image>(cell, "item"), EXTool.GetReferceKey(cell, "icon"), row);
            EXTool.SetText(cell, "num", EXTool.GetBigLongNumber(item.ItemNum));
            UIEventListener.Get(cell, "button.wav").onClick = _ => EXTool.PushItemExplainView(item.ItemID, isCurrencyShowView: false);
        }
    }
}
