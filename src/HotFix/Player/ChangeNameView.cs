/*
 * Fills a form from the login answer, lets the player type a name and tap a portrait, and sends
 * both together through PlayerModel. Sending doesn't close the form: it waits for the model's
 * ChangeRoleName event, which follows a successful answer. A refused change therefore leaves the
 * input standing for another try. The selection is held as a scene object, and its name carries
 * the portrait's id from CreateIcons to OnClickChangeName.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Changes the player's name and portrait. The first new name is free.</summary>
[UIView("Information")]
public sealed class ChangeNameView : UIView
{
    /// <summary>What a further change costs.</summary>
    private const int num = 300;

    /// <summary>
    /// Vertical positions of the button's label, with the price shown and without it.
    /// </summary>
    private const float LabelOverPrice = 31;
    private const float LabelAlone = 9;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly InputField input;
    private readonly List<SceneObject> iconList = [];
    /// <summary>
    /// Null while no cell matches the worn portrait and none has been tapped.
    /// </summary>
    private SceneObject? curSelectIcon;

    public ChangeNameView(SceneObject sceneObject) : base(sceneObject)
    {
        input = Find<InputField>("InputField");
        input.Validate = ValidateAloud;
        OnClick("changeBtn", OnClickChangeName);
        input.Submitted += _ => OnClickChangeName();
    }

    /// <summary>Refuses what would make the name too long.</summary>
    public static char OnValidateInput(string text, int charIndex, char addedChar)
    {
        // A character of two halves arrives half by half, but only as a whole.
        int added = char.IsHighSurrogate(addedChar) ? 4 : NameLength.Of(addedChar);
        // With 13 counted, a Latin letter makes 14 and passes, while "é" makes 15 and is refused
        // by '\0'. With 10 counted, the first half of an emoji is weighed as 4 and fits; the
        // second then adds 2 to 12.
        return NameLength.Of(text) + added <= NameLength.Most ? addedChar : '\0';
    }

    /// <summary>The same for somebody who types; he is told.</summary>
    public static char ValidateAloud(string text, int charIndex, char addedChar)
    {
        char taken = OnValidateInput(text, charIndex, addedChar);
        if (taken == '\0')
            EXTool.TextTips("ChangeName_TooLong");
        return taken;
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (playerModel.serverRoleLoginAck is not { } role)
            return;
        input.Value = role.Name;
        ShowPrice();
        CreateIcons(PlayerWidgets.GetHead(role.headid));
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(sceneObject, "headIcon"), role.headid);
        PlayerWidgets.ShowFrame(EXTool.GetReferceKey<Image>(sceneObject, "headFrame"), playerModel);

        // Portraits open up at a stage: if 50 is needed and 49 is the best, the list gives way to
        // the current portrait. The name is then all that can be changed, so its field gets the
        // focus at once.
        int neededStage = playerModel.defaultParam[GameParameter.HeadStage];
        bool canChoose = battleModel.currentBestLevel >= neededStage;
        EXTool.TrySetActive(Find("currentHead"), !canChoose);
        EXTool.TrySetActive(Find("Scroll View"), canChoose);
        if (!canChoose)
            input.Activate();
        EXTool.SetText(sceneObject, "Title", canChoose ? HotFixMode.Localization.Get("Information_33") : EXTool.Format("Information_44", neededStage));
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.ChangeRoleName } news)
            return;
        // A new portrait alone is free, so the first new name still is.
        if (ViewNews.ChangeRoleName.TryRead(news, out bool isNewName) && isNewName)
        {
            // The flag lives on the shared model, where ShowPrice finds it the next time the view
            // is entered.
            playerModel.isRename = true;
            EXTool.TextTips("ChangeName_Tips1");
        }
        Close();
    }

    private void Close() => OnClickClose(sceneObject);

    private void ShowPrice()
    {
        var button = Find("changeBtn");
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "cost"), playerModel.isRename);
        EXTool.SetText(button, "costNum", num.ToString(CultureInfo.InvariantCulture));
        // Moves the label vertically and keeps its X, as the price takes up room in the button
        // once renaming costs something.
        if (EXTool.GetReferceKey(button, "Text") is { } label)
            label.Transform.AnchoredPosition = new Vector2(label.Transform.AnchoredPosition.X, playerModel.isRename ? LabelOverPrice : LabelAlone);
    }

    /// <summary>One cell for each portrait, named by its id.</summary>
    private void CreateIcons(uint chosen)
    {
        // Cells are built while the list is empty; a later call leaves them and the selection as
        // they are.
        if (Find("icon") is not { } template || iconList.Count > 0)
            return;
        foreach (var row in playerModel.headIconConfigs)
        {
            // The name must stay a plain number, because OnClickChangeName parses it back into the
            // portrait's id.
            var icon = EXTool.Clone(template, row.ID, show: false);
            PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(icon, "headIcon"), (uint)row.ID);
            EXTool.TrySetActive(EXTool.GetReferceKey(icon, "lock"), row.level > playerModel.playerLevel);
            EXTool.SetText(icon, "level", FormattableString.Invariant($"Lv.{row.level}"));
            UIEventListener.Get(icon, "button.wav").onClick = OnClickSelectIcon;
            iconList.Add(icon);
            if (row.ID == chosen)
                curSelectIcon = icon;
        }
        MarkChosen();
    }

    private void OnClickSelectIcon(SceneObject icon)
    {
        curSelectIcon = icon;
        MarkChosen();
    }

    private void MarkChosen()
    {
        // Goes through the whole list so that the former cell loses its mark. With nothing
        // selected, no cell is marked.
        foreach (var icon in iconList)
            EXTool.TrySetActive(EXTool.GetReferceKey(icon, "selectBG"), icon == curSelectIcon);
    }

    private void OnClickChangeName()
    {
        if (playerModel.serverRoleLoginAck is not { } role)
            return;
        // Trimmed before the checks, so a name of blanks counts as empty and surrounding blanks
        // don't make a new name.
        string name = input.Value.Trim();
        // Whoever wears a portrait that isn't in the list any more keeps it until another is chosen.
        uint head = curSelectIcon is null ? role.headid : uint.Parse(curSelectIcon.Name, CultureInfo.InvariantCulture);
        // One difference is enough: the old name with another portrait is sent, the old name with
        // the worn cell gets the tip. The model compares the names again when the answer comes and
        // reports whether the name was new.
        if (name.Length > 0 && (name != role.Name || head != PlayerWidgets.GetHead(role.headid)))
            playerModel.SendChangeName(name, head);
        else
            EXTool.TextTips("Information_39");
    }
}
