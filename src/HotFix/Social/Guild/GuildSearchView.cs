/*
 * Takes a name from the input field, by button or by submitting, and hands it to the model's
 * search. The window closes at once and doesn't wait for the answer.
 */
namespace HotFix.Kestrav;

/// <summary>Looks for guilds by a part of their name. The list of guilds shows what was found.</summary>
[UIView("Guild")]
public sealed class GuildSearchView : UIView
{
    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly InputField nameInputField;

    public GuildSearchView(SceneObject sceneObject) : base(sceneObject)
    {
        nameInputField = Find<InputField>("InputField");
        nameInputField.Submitted += _ => OnClickConfirm();
        OnClick("ConfirmBtn", OnClickConfirm);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        nameInputField.Activate();
    }

    private void OnClickConfirm()
    {
        string name = nameInputField.Value.Trim();
        // Input of nothing but spaces is trimmed to length 0: the hint appears, no request goes
        // out and the window stays open.
        if (name.Length == 0)
        {
            EXTool.TextTips("Guild_Title_33");
            return;
        }
        guildModel.SendGuildSearch(name);
        OnClickClose(sceneObject);
    }
}
