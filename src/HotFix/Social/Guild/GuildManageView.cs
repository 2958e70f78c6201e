/*
 * Shows one member's name, level and position, with up to two buttons for a new position and one
 * to put him out. OnEnter takes the member from its first parameter and works out from both
 * positions what can be offered. Each action sends its request through GuildModel and closes the
 * window without waiting; once the server agrees, the model asks for the member list again.
 */
namespace HotFix.Kestrav;

/// <summary>Gives a member another position, or shows him the door. Its parameter is the member.</summary>
[UIView("Assets/Game/Bundle/Template/UI/GuildChild")]
public sealed class GuildManageView : UIView
{
    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private GuildMemeberData memeberData = new();

    public GuildManageView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("KickOutBtn", () => ShowFarewell(true));
        OnClick("twiceexitbtn", () => ShowFarewell(false));
        OnClick("twicecancelbtn", () => ShowFarewell(false));
        OnClick("atkbtn", () =>
        {
            // The handler is bound once, in the constructor, and reads the field at the click, so
            // it acts on the member of the latest opening.
            guildModel.SendGuildKick(memeberData.roleid);
            Close();
        });
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // The member is required: an empty parameter list or an object of another type throws
        // here.
        memeberData = (GuildMemeberData)parameters[0]!;
        // Puts away a farewell question that was left open when the window was last closed.
        ShowFarewell(false);
        EXTool.SetText(Find("item"), "name", FormattableString.Invariant($"[Lv.{memeberData.level}]{memeberData.name}"));
        EXTool.SetText(Find("item"), "post", NamePosition(memeberData.pos));
        var offers = GetOffers(guildModel.rolePos, (EGuildPos)memeberData.pos);
        // A leader looking at a vice leader fills both buttons. A vice leader looking at an
        // ordinary member has one offer, so the second call gets a default tuple, whose null Text
        // hides SetBtn2.
        ShowOffer("SetBtn1", offers.ElementAtOrDefault(0));
        ShowOffer("SetBtn2", offers.ElementAtOrDefault(1));
    }

    /// <summary>The positions that somebody can give to somebody else, with what the buttons say.</summary>
    public static (string Text, EGuildPos Position)[] GetOffers(EGuildPos own, EGuildPos other) => (own, other) switch
    {
        (EGuildPos.EGP_VICELEADER, EGuildPos.EGP_ELITE) => [("Guild_Button_26", EGuildPos.EGP_MEMBER)],
        (EGuildPos.EGP_VICELEADER, EGuildPos.EGP_MEMBER) => [("Guild_Button_27", EGuildPos.EGP_ELITE)],
        (EGuildPos.EGP_LEADER, EGuildPos.EGP_MEMBER) => [("Guild_Button_21", EGuildPos.EGP_VICELEADER), ("Guild_Button_27", EGuildPos.EGP_ELITE)],
        (EGuildPos.EGP_LEADER, EGuildPos.EGP_ELITE) => [("Guild_Button_21", EGuildPos.EGP_VICELEADER), ("Guild_Button_26", EGuildPos.EGP_MEMBER)],
        (EGuildPos.EGP_LEADER, EGuildPos.EGP_VICELEADER) => [("Guild_Button_28", EGuildPos.EGP_LEADER), ("Guild_Button_26", EGuildPos.EGP_MEMBER)],
        _ => [],
    };

    /// <summary>
    /// A leader has no arm here and gets an empty text, like an unknown number.
    /// </summary>
    private static string NamePosition(uint position) => (EGuildPos)position switch
    {
        EGuildPos.EGP_MEMBER => HotFixMode.Localization.Get("Guild_Button_6"),
        EGuildPos.EGP_VICELEADER => HotFixMode.Localization.Get("Guild_Button_20"),
        EGuildPos.EGP_ELITE => HotFixMode.Localization.Get("Guild_Button_19"),
        _ => "",
    };

    private void ShowOffer(string button, (string Text, EGuildPos Position) offer)
    {
        Show(button, offer.Text is not null);
        if (offer.Text is null)
            return;
        EXTool.SetText(Find(button), "text", HotFixMode.Localization.Get(offer.Text));
        OnClick(button, () =>
        {
            // Giving away the leadership costs the player his own position, so only this offer
            // asks once more.
            if (offer.Position == EGuildPos.EGP_LEADER)
                HotFixMode.UI.Ask("Guild_Title_57", () => Appoint(offer.Position));
            else
                Appoint(offer.Position);
        });
    }

    private void Appoint(EGuildPos position)
    {
        // The position goes out before the guild's data are asked for, so that those can already
        // tell the player's new one. The model doesn't ask for them itself: its answer to this
        // request fetches only the member list.
        guildModel.SendGuildPos(memeberData.roleid, (ulong)position);
        // A leader who has handed over is an ordinary member.
        if (position == EGuildPos.EGP_LEADER)
            guildModel.SendGuildData();
        Close();
    }

    private void ShowFarewell(bool isShown)
    {
        Show("Win", !isShown);
        Show("twiceAck", isShown);
    }

    private void Close() => OnClickClose(sceneObject);
}
