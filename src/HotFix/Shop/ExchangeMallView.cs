namespace HotFix.Kestrav;

/// <summary>The exchange, a tab of the mall: boxes for honour, artifact shards, summon books and devil souls.</summary>
public sealed class ExchangeMallView() : MallTabView("honorBtn", "aritifactBtn", "summonBtn", "essenceBtn")
{
    /// <summary>The badges that the buttons carry.</summary>
    private static readonly (string Badge, string Path)[] Badges =
    [
        ("redHonorScore", RedPointConst.HonorScore), ("redAritifactScore", RedPointConst.Aritifact),
        ("redCallBook", RedPointConst.CallBook), ("redEssenceScore", RedPointConst.Essence),
    ];

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        ShowBadges();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        ShowBadges();
        SendEvent();
    }

    /// <summary>Turns to a page: 0 honour, 1 crates, 2 summon books, 3 souls.</summary>
    public override void OnJump(int subTab)
    {
        base.OnJump(subTab);
        SendEvent();
    }

    protected override SubUIView CreatePage(int index) => index switch
    {
        0 => new ExchangeMallHonorView(),
        1 => new ExchangeMallArtifactView(),
        2 => new ExchangeMallCallView(),
        _ => new ExchangeMallDevilView(),
    };

    /// <summary>The mall's window shows the currencies of the page.</summary>
    private void SendEvent()
    {
        if (Selected >= 0)
            ViewNews.MallTabSwitch.Raise(this, Selected);
    }

    private void ShowBadges()
    {
        var badges = HotFixMode.UI.RedPoint;
        foreach (var (badge, path) in Badges)
        {
            var widget = Find(badge);
            badges.SetRedPointCallBack(path, node => EXTool.TrySetActive(widget, node.pointNum > 0));
            EXTool.TrySetActive(widget, badges.GetNode(path) is { pointNum: > 0 });
        }
    }
}
