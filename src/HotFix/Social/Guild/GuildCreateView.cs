/*
 * Lets the player name a guild, choose its emblem and two switches, and pay for it in two steps.
 * Each opening empties the name, returns to the form and picks the first emblem. The first confirm
 * button checks the coins and swaps the form for a question; the second sends the request with
 * what the form then holds. That click doesn't close the window: it stays until CreateGuildSuccess
 * arrives.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Founds a guild, after a second question.</summary>
[UIView("Guild")]
public sealed class GuildCreateView : UIView
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly InputField guildName;
    private readonly GuildSwitches switches;
    private readonly List<SceneObject> iconBtns = [];
    private int iconId;

    public GuildCreateView(SceneObject sceneObject) : base(sceneObject)
    {
        guildName = Find<InputField>("InputField");
        guildName.Validate = ChangeNameView.ValidateAloud;
        switches = new GuildSwitches(Find<Toggle>("Hidet"), Find<Toggle>("AutoJoin"));
        OnMoney(ShowPrice, static coin => coin == CoinEnum.Magina);
        // ConfirmBtn and Confirmbtn differ only in case: this one leads to the question, the one
        // below sends the request.
        OnClick("ConfirmBtn", OnClickConfirm);
        OnClick("Cancelbtn", () => ShowQuestion(false));
        OnClick("Confirmbtn", OnClickCreate);
    }

    private int Price => playerModel.defaultParam[GameParameter.GuildFounding];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        ShowQuestion(false);
        ShowPrice();
        guildName.Value = "";
        CreateIcons();
        // This must come after CreateIcons, because ChooseIcon marks the chosen one among the
        // cells that exist by then.
        ChooseIcon(0);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.CreateGuildSuccess })
            HotFixMode.UI.RemoveUI(this, isDestroy: true);
    }

    /// <summary>Whoever turns away from the question keeps the name that he has thought of.</summary>
    protected override void OnClickClose(SceneObject go)
    {
        if (Find("AffirmView")!.ActiveSelf)
            ShowQuestion(false);
        else
            base.OnClickClose(go);
    }

    /// <summary>Grey while it is too dear; a click then leads to the ways to earn.</summary>
    private void ShowPrice()
    {
        EXTool.SetText(Find("ConfirmBtn"), "Value", Price.ToString(CultureInfo.InvariantCulture));
        bool isEnough = playerModel.GetCoinNumber((int)CoinEnum.Magina) >= Price;
        Find<Image>("ConfirmBtn").Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, isEnough ? "btn_yellow" : "btn_grey");
    }

    private void CreateIcons()
    {
        // The cells are kept for later openings; without the count check, each OnEnter would add
        // another full set.
        if (iconBtns.Count > 0 || Find("Guildicon") is not { } template)
            return;
        foreach (var (index, icon) in guildModel.guildIconConfigs.Index())
        {
            var cell = EXTool.Clone(template, icon, show: false);
            EXTool.SetGuildIconTexture(EXTool.GetReferceKey<Image>(cell, "icon"), icon);
            OnClick(cell, () => ChooseIcon(index));
            iconBtns.Add(cell);
        }
    }

    private void ChooseIcon(int chosen)
    {
        // Takes a position in the config, not an icon id: with icons 7, 9 and 12, position 1 makes
        // iconId 9. OnEnter passes 0, so the config must hold at least one icon.
        iconId = guildModel.guildIconConfigs[chosen];
        EXTool.SetGuildIconTexture(Find<Image>("emblem"), iconId);
        foreach (var (index, cell) in iconBtns.Index())
            EXTool.TrySetActive(EXTool.GetReferceKey(cell, "selectBG"), index == chosen);
    }

    private void ShowQuestion(bool isAsked)
    {
        Show("CreateView", !isAsked);
        Show("AffirmView", isAsked);
    }

    private void OnClickConfirm()
    {
        // A true answer means that the player has been led elsewhere, so the question is asked
        // only on false.
        if (!EXTool.OpenGetWayView((int)CoinEnum.Magina, Price))
            ShowQuestion(true);
    }

    private void OnClickCreate() => guildModel.SendGuildCreate((uint)iconId, guildName.Value, switches.Hide, switches.AutoJoin);
}
