namespace HotFix.Kestrav;

/// <summary>The valley of the bosses.</summary>
[GameModel]
public sealed class MagicVallyModel : GameModel
{
    /// <summary>The bosses by their level.</summary>
    public Dictionary<int, MagicDataConfig> magicDataDic = [];

    /// <summary>How the role stands there; null until the server has told it.</summary>
    public Msg_MagickaDataAck? magicServerData;

    /// <summary>How many keys the role can have at a time.</summary>
    public int totalKeyTimes => HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.ValleyKeys] + (int)(magicServerData?.buytimes ?? 0);

    public int currentLevel = 1;

    /// <summary>The health of the boss that stands there. Below 0 after a blow that was harder than needed: the next one begins with that wound.</summary>
    public double boosLeftHp;

    public override void OnInit()
    {
        magicDataDic = HotFixMode.DataTable.LoadRows<MagicDataConfig>().ToDictionary(static row => row.level);
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_MAGICKA_DATA_ACK, data => ReceiveMagicVallyMainData(data.Read<Msg_MagickaDataAck>()));
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        magicServerData = null;
    }

    /// <summary>Asks how the role stands there.</summary>
    public void SendMagicData() => HotFixMode.Network.Send(MessageID.MSG_MAGICKA_DATA_REQ, new Msg_MagickaDataReq());

    /// <summary>Goes on to the next boss after a fall; one hard blow can be enough for several. Beyond the last one there is nobody new.</summary>
    public void UpdateLevelData()
    {
        int last = magicDataDic.Keys.DefaultIfEmpty().Max();
        while (boosLeftHp < 0 && currentLevel < last)
            boosLeftHp += HealthOf(++currentLevel);
    }

    /// <summary>The full health of a level's boss.</summary>
    public double HealthOf(int level) => magicDataDic.GetValueOrDefault(level)?.bossHp ?? 0;

    private void ReceiveMagicVallyMainData(Msg_MagickaDataAck answer)
    {
        magicServerData = answer;
        (currentLevel, boosLeftHp) = answer.level == 0 ? (1, HealthOf(1)) : ((int)answer.level, answer.hp);
    }
}
