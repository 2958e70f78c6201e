/*
 * Shows the guild ranking as a scroll list, with a fixed row for the own guild filled by the same
 * method. GuildPage calls Ask when the page is entered or refreshed and on news of the guild; the
 * answer comes back through the model as GuildRankList, and then the list and the own row are
 * drawn again.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>All guilds of the world by their experience, the own one above them as well.</summary>
internal sealed class GuildRankingView : GuildPage
{
    private static readonly Color Own = Color.Parse("#80FF36");

    private readonly UICircularScrollView scrollView;
    private readonly SceneObject ownRow;

    private List<GuildRankData> ranking = [];

    /// <summary>The texts that are green in the own guild's row, with their usual colours.</summary>
    private readonly Dictionary<string, Color> colours;

    public GuildRankingView(SceneObject page) : base(page, RedPointConst.RankingSign)
    {
        ownRow = Find("item")!;
        // Must be read before ShowOwn first fills this row, or green would be kept as the usual
        // colour.
        colours = ((string[])["level", "name", "Member", "EXP"]).ToDictionary(static key => key, key => EXTool.GetReferceKey<Text>(ownRow, key)!.Color);
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init((row, index) => Fill(row, ranking[index]));
        ShowOwn();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildRankList })
            return;
        // Set before ShowList, because the row callback looks up its entries in this list.
        ranking = guildModel.rankdatas;
        scrollView.ShowList(ranking.Count, Expansion: true);
        ShowOwn();
    }

    protected override void Ask() => guildModel.SendGuildRank();

    private void ShowOwn()
    {
        var guild = guildModel.guildData;
        // The row's experience is a uint while the guild's is a ulong. An unchecked cast would
        // wrap 4294967296 to 0 and show the lowest level; the limit gives 4294967295 instead.
        Fill(ownRow, new GuildRankData { rank = guildModel.GuildRank, icon = guild.icon, name = guild.name, num = guild.num, exp = (uint)Math.Min(guild.exp, uint.MaxValue) });
    }

    private void Fill(SceneObject row, GuildRankData guild)
    {
        // The own guild is recognised by its rank. The fixed row carries that very rank, so it
        // passes too.
        bool isOwn = guild.rank == guildModel.GuildRank;
        row.GetComponent<Image>()!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, isOwn ? "perdi" : "bluedi");
        EXTool.SetGuildIconTexture(EXTool.GetReferceKey<Image>(row, "frame"), guild.icon);
        EXTool.SetText(row, "Ranking", EXTool.Format(isOwn ? "Guild_Title_15_1" : "Guild_Title_15", guild.rank));
        EXTool.SetText(row, "level", FormattableString.Invariant($"Lv{guildModel.GetGuildLevel(guild.exp)}"));
        EXTool.SetText(row, "name", guild.name);
        EXTool.SetText(row, "Member", guildModel.DescribeSize(guild.num, guild.exp));
        EXTool.SetText(row, "EXP", EXTool.GetBigLongNumber(guild.exp));
        // Both cases set the colour, so a row that was green gets its usual colours back when
        // another guild fills it.
        foreach (var (key, colour) in colours)
            EXTool.GetReferceKey<Text>(row, key)!.Color = isOwn ? Own : colour;
    }
}
