namespace LocalServer.Social;

/// <summary>Shows what everybody may know of a role. Clients ask for their own role too when it comes in.</summary>
public sealed class RoleCardFeature(RoleDirectory roles) : IFeature
{
    [Request(MessageID.MSG_CHAT_VIEW_ROLE_REQ)]
    public ChatViewRoleAck View(Role role, ChatViewRoleReq request)
    {
        var other = request.TargetID != 0 ? roles.Find(request.TargetID) : roles.FindByName(role.ServerId, request.TargetName);
        if (other is null || other.ServerId != role.ServerId)
            throw new Refusal(MessageRetCode.MRC_CHAT_NAME_NOTEXIST);
        // Whoever asks for a name wants to hear that it exists, and how it is written.
        if (request.TargetID == 0)
            return new ChatViewRoleAck { RoleName = other.Name };

        var profile = other.Get<Profile>();
        return new ChatViewRoleAck
        {
            RoleID = other.Id, RoleName = other.Name, Level = profile.Level, FightValue = (ulong)profile.GetStrength(), MostStage = profile.BestStage,
            ReliveTimes = profile.Rebirths, SumSoul = other.Get<Wallet>().EarnedOf(EItemType.EIT_MONEY_SOUL), HeadID = (int)profile.Head,
        };
    }
}
