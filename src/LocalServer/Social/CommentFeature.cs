/*
 * Pays a role a single gift of diamonds for rating the game; the flag in its own Comment state
 * decides both what Show reports and whether Thank still pays.
 */
namespace LocalServer.Social;

/// <summary>Whether a role was thanked for rating the game.</summary>
public sealed class Comment : IRoleState
{
    public static string Name => "comment";

    public bool IsThanked;
}

/// <summary>Thanks for a rating, once.</summary>
public sealed class CommentFeature(Rewards rewards) : IFeature
{
    private const int Received = 2;
    private const int Diamonds = 100;

    [Request(MessageID.MSG_APP_COMMENT_DATA_REQ)]
    public Msg_AppCommentDataAck Show(Role role, Msg_AppCommentDataReq request) => new() { Received = role.Get<Comment>().IsThanked ? Received : 0 };

    [Request(MessageID.MSG_APP_COMMENT_AWARD_REQ)]
    public Msg_AppCommentAwardAck Thank(Role role, Msg_AppCommentAwardReq request)
    {
        var comment = role.Get<Comment>();
        // A second request ends here, before anything is given. The flag is set ahead of the gift,
        // so it already stands when the diamonds are handed over.
        Refusal.Unless(!comment.IsThanked, MessageRetCode.MRC_REWARD_GETED);
        comment.IsThanked = true;
        return new Msg_AppCommentAwardAck { items = [rewards.Give(role, (int)EItemType.EIT_MONEY_DIAMOND, Diamonds)] };
    }
}
