/*
 * Looks a typed code up in the CodeGift table, gives the items of each matching row and remembers
 * the code in the role's state.
 */
namespace LocalServer.Shop;

public sealed class UsedCodes : IRoleState
{
    public static string Name => "gift codes";

    public HashSet<string> Codes = [];
}

/// <summary>Pays what a gift code is good for, once for each role.</summary>
public sealed class GiftCodeFeature(GameTables tables, Rewards rewards) : IFeature
{
    [Request(MessageID.MSG_RECV_GIFTCODE_REQ)]
    public Msg_GiftCodeAck Redeem(Role role, Msg_GiftCodeReq request)
    {
        // " abc1 " becomes "ABC1", so the table has to hold its codes in capitals.
        string code = request.GiftCode.Trim().ToUpperInvariant();
        var gifts = tables.Rows<CodeGift>().Where(gift => gift.code == code).ToArray();
        Refusal.Unless(gifts.Length > 0, MessageRetCode.MRC_GIFTCODE_INVALIDE_CODE);
        // Add returns false for a code that is already there.
        Refusal.Unless(role.Get<UsedCodes>().Codes.Add(code), MessageRetCode.MRC_GIFTCODE_AREADY_USED);
        return new Msg_GiftCodeAck { RoleID = role.Id, items = [.. gifts.Select(gift => rewards.Give(role, gift.item, gift.number))] };
    }
}
