namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The exchange, a tab of the mall: boxes for honour, artifact shards, summon books and devil souls.</summary>
public sealed class ExchangeMallView : SubUIView, IMallPage, IUpdate
{
    /// <summary>The buttons of the pages, with the badge that each of them carries.</summary>
    private static readonly (string Button, string Badge, string Path)[] Pages =
    [
        ("honorBtn", "redHonorScore", RedPointConst.HonorScore),
        ("aritifactBtn", "redAritifactScore", RedPointConst.Aritifact),
        ("summonBtn", "redCallBook", RedPointConst.CallBook),
        ("essenceBtn", "redEssenceScore", RedPointConst.Essence),
    ];

    private TabGroup pages = null!;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        pages = new TabGroup([.. Pages.Select(page => Find(page.Button)!)], CreatePage);
        for (int i = 0; i < Pages.Length; i++)
        {
            int index = i;
            OnClick(Pages[i].Button, () => OnJump(index));
        }
        ShowBadges();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        ShowBadges();
        pages.Page?.OnRefresh();
        SendEvent();
    }

    public override void OnExit()
    {
        pages.Page?.OnExit();
        base.OnExit();
    }

    public override void OnDestroy()
    {
        pages.OnDestroy();
        base.OnDestroy();
    }

    /// <summary>Turns to a page: 0 honour, 1 crates, 2 summon books, 3 souls.</summary>
    public void OnJump(int subTab)
    {
        if (subTab < 0 || subTab >= Pages.Length || subTab == pages.Selected)
            return;
        pages.Select(subTab);
        SendEvent();
    }

    public void OnUpdate() => (pages.Page as IUpdate)?.OnUpdate();

    /// <summary>The mall's window shows the currencies of the page.</summary>
    private void SendEvent()
    {
        if (pages.Selected >= 0)
            SendViewEvent(UINotifyEvent.MallTabSwitch, pages.Selected);
    }

    private SubUIView CreatePage(int index)
    {
        var place = EXTool.GetReferceKey(Find("subWin"), FormattableString.Invariant($"{index}"))!;
        return index switch
        {
            0 => new ExchangeMallHonorView { sceneObject = place },
            1 => new ExchangeMallArtifactView { sceneObject = place },
            2 => new ExchangeMallCallView { sceneObject = place },
            _ => new ExchangeMallDevilView { sceneObject = place },
        };
    }

    private void ShowBadges()
    {
        var badges = HotFixMode.UI.RedPoint;
        foreach (var page in Pages)
        {
            var widget = Find(page.Badge);
            badges.SetRedPointCallBack(page.Path, node => EXTool.TrySetActive(widget, node.pointNum > 0));
            EXTool.TrySetActive(widget, badges.GetNode(page.Path) is { pointNum: > 0 });
        }
    }
}
