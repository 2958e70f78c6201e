namespace HotFix.Kestrav;

/// <summary>The valley of the bosses.</summary>
[GameModel]
public sealed class MagicVallyModel : GameModel
{
    /// <summary>How the role stands there; null until the server has told it.</summary>
    public Msg_MagickaDataAck? magicServerData;

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_DATA_ACK, data => magicServerData = data.Read<Msg_MagickaDataAck>());
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        magicServerData = null;
    }
}
