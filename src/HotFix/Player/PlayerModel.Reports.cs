using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;
using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>What is told outside the game's own line: letters to the makers, the links they offer, and the platform's SDK.</summary>
public sealed partial class PlayerModel
{
    private const int FollowLink = 6;
    private const int InviteLink = 7;

    /// <summary>How the server marks a letter with forbidden characters.</summary>
    private const string ForbiddenCharacters = "XXXXXXXXXXXXXX";

    private const int EnterGame = 1;
    private const int LevelUp = 2;
    private const int SpecialBattle = 3;
    private const int NewRole = 4;

    private UserData? userData;
    private bool isLetterUnderway;

    /// <summary>The links that the makers offer at present.</summary>
    public List<int> followViewJumpBtns = [];

    public bool followShow;
    public bool inviteShow;

    /// <summary>A letter to the makers that isn't sent yet.</summary>
    public string letterDraft = "";

    /// <summary>The setting with the last letter that arrived.</summary>
    public static string LetterKey => GlobalVariable.roleId + "FeedbackDesc";

    /// <summary>The setting with the second in which it arrived.</summary>
    public static string LetterTimeKey => GlobalVariable.roleId + "FeedbackCD";

    /// <summary>Sends a letter to the makers, unless one is on its way. Views hear of its arrival.</summary>
    public void SendClientFeedbackToServer(string str)
    {
        if (!string.IsNullOrEmpty(str) && roleId != 0 && !isLetterUnderway)
            SendLetter(str).Forget();
    }

    public void SendClientJumpBtnToServer() => AskForLinks().Forget();

    /// <summary>Takes the links from a text like "1,3,6". Whatever is no number ends it, and then no button changes.</summary>
    public void DisposeString(string? desc)
    {
        followViewJumpBtns.Clear();
        if (string.IsNullOrEmpty(desc))
            return;
        foreach (string part in desc.Split(','))
        {
            if (!int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int link))
                return;
            followViewJumpBtns.Add(link);
        }
        followShow |= followViewJumpBtns.Contains(FollowLink);
        inviteShow |= followViewJumpBtns.Contains(InviteLink);
    }

    /// <summary>Reports the role to the platform's SDK, if there is one.</summary>
    /// <param name="type">1 it enters the game, 2 it gained a level, 3 it enters a battle of a special mode, 4 it is new.</param>
    public void SubmitRoleData(int type)
    {
        if (!GlobalVariable.useSDK)
            return;
        userData ??= new UserData();
        userData.roleId = GlobalVariable.roleId;
        userData.roleLv = playerLevel;
        userData.roleName = roleName;
        userData.serverId = serverId;
        userData.serverName = serverName;
        userData.coinNum = (long)diamond;
        userData.accountId = accountModel.accountID.ToString(CultureInfo.InvariantCulture);
        var function = type switch
        {
            EnterGame => Platform.SdkFuncID.EnterGame,
            LevelUp => Platform.SdkFuncID.LevelUp,
            SpecialBattle => Platform.SdkFuncID.EnterInstanceDungeon,
            _ => Platform.SdkFuncID.CreateRole,
        };
        Platform.Dispatch(function, userData.ToJson());
    }

    private async Task SendLetter(string text)
    {
        int length = Math.Min(text.Length, defaultParam[GameParameter.LongestLetter]);
        // The cut must not leave half of a character.
        if (length < text.Length && char.IsHighSurrogate(text[length - 1]))
            length--;
        var (textKey, timeKey) = (LetterKey, LetterTimeKey);
        isLetterUnderway = true;
        var answer = await Post("clientfeedback", ("content", text[..length]));
        isLetterUnderway = false;
        if (answer.Succeeded)
        {
            // The window may be closed by now, and another role may play.
            if (letterDraft == text)
                letterDraft = "";
            GameEngine.Current.Settings.SetString(textKey, text);
            GameEngine.Current.Settings.SetString(timeKey, ServerNowTime.ToString(CultureInfo.InvariantCulture));
            SendViewEvent(UINotifyEvent.FeedbackSucceed);
        }
        else
            EXTool.TextTips(answer.Error.Contains(ForbiddenCharacters, StringComparison.Ordinal) ? "有违规字符" : "FollowView_Lost");
    }

    private async Task AskForLinks()
    {
        ulong asker = roleId;
        var answer = await Post("followgift");
        // Another role asks for itself; an old answer must not change what it was told.
        if (asker == roleId)
            DisposeString(answer.Text);
    }

    private Task<WebAnswer> Post(string page, params (string Name, string Value)[] content)
    {
        (string Name, string Value)[] fields =
        [
            ("serverid", accountModel.serverId.ToString(CultureInfo.InvariantCulture)),
            ("roleid", GlobalVariable.roleId),
            ("clientversion", GameMode.Instance.gameVersion),
            .. content,
            ("rolename", roleName),
        ];
        return GameEngine.Current.Web.PostForm(
            Framework.GetServerUrl("/gameconsole/main/api/" + page), fields.Select(static field => KeyValuePair.Create(field.Name, field.Value)));
    }
}
