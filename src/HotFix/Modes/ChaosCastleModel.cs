using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The castles, and the room that is fought for.</summary>
[GameModel]
public sealed class ChaosCastleModel : GameModel
{
    /// <summary>Castle n stands at n - 1.</summary>
    public List<ChaosCastleConfig> chaosCastleConfigList = [];

    /// <summary>How far the role has come; null until the server has told it.</summary>
    public Msg_CastleDataAck? castleData;

    /// <summary>How many keys the role can hold.</summary>
    public int castleKeyMaxNumber => HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.CastleKeys] + (int)(castleData?.buytimes ?? 0);

    /// <summary>The room is the lord's own.</summary>
    public bool curIsBossApartment;

    /// <summary>Who waits in the room: a row of the battles' table.</summary>
    public uint currentCombat;

    /// <summary>Seconds of battle that are left for the room.</summary>
    public float curCastleBattleLeftTime;

    /// <summary>Where the lord let go of his chest.</summary>
    public Vector2 dropBoxPoint;

    public override void OnInit()
    {
        chaosCastleConfigList = [.. HotFixMode.DataTable.LoadRows<ChaosCastleConfig>()];
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_CastleDataAck>(MessageID.MSG_CASTLE_DATA_ACK, answer => castleData = answer);
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        castleData = null;
    }
}
