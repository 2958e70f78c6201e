/*
 * Draws lists of passive skills and of badges as pages of a devil's window. Such a window calls
 * OnEnter when it first needs a page and OnRefresh when it shows the page again. For passives both
 * look up the rows by the devil's id and the kind of level, then give the scroll view their count;
 * it asks for each row by index through ShowScrollViewItem. The two sealed passive pages differ in
 * the kind they pass on, while the badge page draws a fixed number of locked rows and reads
 * nothing of the devil.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The passive skills that a devil's levels open, one a row. The handbook shows all of them as open.</summary>
public abstract class DevilPassiveView(int kind, bool curIsHandbookView) : DevilDetailChildViewBase
{
    private List<HeroPassiveConfig>? passives;
    private UICircularScrollView? scrollView;

    public override void OnEnter(params object?[] param)
    {
        // The base call comes first because FindPassives reads the inherited devilData.
        base.OnEnter(param);
        FindPassives();
        scrollView = EXTool.GetReferceKey<UICircularScrollView>(gameObject, "Scroll View");
        scrollView?.Init(ShowScrollViewItem);
        scrollView?.ShowList(passives!.Count);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        // The rows depend on the devil's id, so they are looked up again before the count is
        // given; a count from another devil would make the indexes run past the list or stop short
        // of its end.
        FindPassives();
        scrollView?.ShowList(passives!.Count);
    }

    private void FindPassives() => characterModel.GetHeroPassiveConfigDataList(devilData.id, kind, ref passives);

    private void ShowScrollViewItem(SceneObject go, int index)
    {
        var row = passives![index];
        bool isGold = kind == GrowthFormulas.Gold;
        // The level itself counts as reached: with a row of level 20, a devil at 20 has it open
        // and one at 19 does not. The kind decides whether gold or soul levels are compared.
        bool isReached = curIsHandbookView || (isGold ? devilData.goldLv : devilData.soulLv) >= row.level;
        string title = (isGold, isReached) switch
        {
            (true, true) => "Devil_Passive_Desc1",
            (true, false) => "Devil_Passive_Desc2",
            (false, true) => "Devil_Passive_Desc3",
            (false, false) => "Devil_Passive_Desc4",
        };
        EXTool.SetText(go, "title", EXTool.Format(title, row.level));
        var skill = skillModel.GetSkillPassiveConfigData(row.passive_skill);
        // A passive without a skill row is still drawn, with 0 as its value. The invariant culture
        // keeps the number's format the same on every device.
        EXTool.SetText(go, "desc", EXTool.Format(isReached ? "Devil_Passive_Desc_Add1" : "Devil_Passive_Desc_Add2",
            HotFixMode.Localization.Get(skill?.name ?? ""), ((skill?.activation_value ?? 0) / 100).ToString(CultureInfo.InvariantCulture)));
        EXTool.TrySetActive(EXTool.GetReferceKey(go, "reached"), isReached);
        EXTool.TrySetActive(EXTool.GetReferceKey(go, "lock"), !isReached);
        // The alpha is set for open and locked rows alike, so an object that is drawn again for
        // another index does not keep its former dimming.
        foreach (string key in new[] { "title", "desc", "icon" })
            if (EXTool.GetReferceKey<Renderer>(go, key) is { } part)
                part.Color = part.Color.WithAlpha(isReached ? 1 : 0.45f);
    }
}

/// <summary>What gold levels open.</summary>
public sealed class DevilCommonPassiveView(bool isHandbookView = false) : DevilPassiveView(GrowthFormulas.Gold, isHandbookView);

/// <summary>What soul levels open.</summary>
public sealed class DevilSoulPassiveView(bool isHandbookView = false) : DevilPassiveView(GrowthFormulas.Soul, isHandbookView);

/// <summary>The badges that nobody can wear yet.</summary>
public sealed class DevilBadgeView : DevilDetailChildViewBase
{
    private const int badgeMaxNumber = 2;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        var scrollView = EXTool.GetReferceKey<UICircularScrollView>(gameObject, "Scroll View");
        scrollView?.Init(ShowScrollViewItem);
        scrollView?.ShowList(badgeMaxNumber);
    }

    private static void ShowScrollViewItem(SceneObject go, int index)
    {
        // The other states are switched off explicitly, which leaves the lock and its text
        // whatever the template had switched on.
        foreach (string key in new[] { "btn", "have", "can" })
            EXTool.TrySetActive(EXTool.GetReferceKey(go, key), false);
        var closed = EXTool.GetReferceKey(go, "lock");
        EXTool.TrySetActive(closed, true);
        EXTool.SetText(closed, "desc", HotFixMode.Localization.Get("Devil_Passive_Open_Tips"));
    }
}
