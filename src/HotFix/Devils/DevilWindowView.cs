using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>A window about one devil, with whom it is opened: who he is, and a tab for each side of him. It fills the template "UI/View/Devil/DevilWindow".</summary>
public abstract class DevilWindowView : UIView
{
    private static readonly string[] AttributeTexts = ["Devil_Detail_Hp", "Devil_Detail_Mp", "Devil_Detail_Atk", "Devil_Detail_Def", "Devil_Detail_Fight"];

    private readonly TabGroup tabs;
    private readonly DevilDetailChildViewBase?[] pages;

    /// <param name="tabs">The keys of the tabs' buttons. Their pages have the numbers as keys.</param>
    protected DevilWindowView(SceneObject sceneObject, params string[] tabs) : base(sceneObject)
    {
        this.tabs = new TabGroup(this, [.. tabs.Select(tab => Find(tab)!)]) { Selecting = ShowPage };
        pages = new DevilDetailChildViewBase?[tabs.Length];
        devilinfo = Find("devilinfo")!;
    }

    protected SceneObject devilinfo { get; }

    protected DevilData devilData { get; private set; } = new();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        devilData = (DevilData)parameters[0]!;
    }

    protected abstract DevilDetailChildViewBase CreatePage(int index);

    /// <summary>Shows the devil as he is now, from the first tab on.</summary>
    protected void ShowDevil()
    {
        SetText("leveltips", EXTool.Format("Devil_Growth_Tip2", devilData.goldGrowthLevelLimit));
        EXTool.ShowDevilItem(EXTool.GetReferceKey(devilinfo, "ItemFrameRoot"), devilData);
        EXTool.SetText(devilinfo, "name", devilData.name ?? "");
        EXTool.SetText(devilinfo, "quality", EXTool.GetHeroQualityText(devilData.quality));
        long[] values =
        [
            Value(CharacterAttributeEnum.Hp), Value(CharacterAttributeEnum.Mp), Value(CharacterAttributeEnum.Attack),
            Value(CharacterAttributeEnum.Defend), devilData.fightvalue,
        ];
        var rows = EXTool.GetReferceKey(devilinfo, "attribute")!;
        for (int i = 0; i < values.Length; i++)
            EXTool.SetText(rows.GetChild(i), "value", HotFixMode.Localization.Get(AttributeTexts[i]) + EXTool.GetBigLongNumber(values[i]));
        if (tabs.Selected == 0)
            ShowPage(0);
        else
            tabs.Select(0);

        long Value(CharacterAttributeEnum type) => devilData.GetFinialAttribute(type, isServer: false);
    }

    /// <summary>Shows or hides a part of a button.</summary>
    protected void Show(string button, string part, bool isShown) => EXTool.TrySetActive(EXTool.GetReferceKey(Find(button), part), isShown);

    private void ShowPage(int index)
    {
        for (int i = 0; i < pages.Length; i++)
            Show(i.ToString(CultureInfo.InvariantCulture), i == index);
        if (pages[index] is { } known)
        {
            known.OnRefresh(devilData);
            return;
        }
        var page = pages[index] = CreatePage(index);
        page.OnEnter(Find(index.ToString(CultureInfo.InvariantCulture)), devilData);
    }
}
