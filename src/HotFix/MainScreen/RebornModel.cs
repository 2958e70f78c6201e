namespace HotFix.Kestrav;

/// <summary>Trades the stages of this life for souls: what that would pay, and the way there.</summary>
[GameModel]
public sealed class RebornModel : GameModel
{
    private const double Everything = 10_000;

    /// <summary>Beyond what anybody reaches; a stage that a server names mustn't cost more time than this.</summary>
    private const int HighestStage = 100_000;

    private PlayerModel playerModel = null!;
    private BattleModel battleModel = null!;
    private double stageSoulReward;

    /// <summary>How often the rebirth that was asked for pays its souls.</summary>
    private int times = 1;

    /// <summary>The first stage that isn't counted yet.</summary>
    private int lastCalculateLevel = 1;

    /// <summary>How often the role was reborn, as far as the game knows.</summary>
    private uint rebirths;

    /// <summary>The souls that the role had when it asked for a rebirth.</summary>
    private double soulsBefore;

    /// <summary>What the last rebirth has paid.</summary>
    public double PaidSouls { get; private set; }

    public override void OnInit()
    {
        base.OnInit();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
        Destinations.Register<RebornView>(JumpFunction.JumpTarget.RebornView);
        FunctionLock.Register(GameFunction.Rebirth, static button => new RebirthLock(button));
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_HeroRebirthAck>(MessageID.MSG_HERO_REBIRTH_ACK, ReceiveHeroReborn);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        Forget();
        rebirths = playerModel.serverRoleLoginAck?.relivetimes ?? 0;
    }

    /// <summary>The answer to a rebirth may have been lost, but not the rebirth.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        if (answer.relivetimes > rebirths)
            BeReborn(answer.relivetimes, Math.Max(0, answer.soul - soulsBefore));
    }

    public override void OnReborn()
    {
        base.OnReborn();
        Forget();
    }

    public double GetSoulReward(int level) => StageFormulas.SoulOfStage(level, playerModel.defaultParam);

    /// <summary>The souls of all stages that were won since the last rebirth.</summary>
    public double GetStageReward()
    {
        int current = Math.Min(battleModel.currentLevel, HighestStage);
        for (int level = lastCalculateLevel; level < current; level++)
            stageSoulReward += GetSoulReward(level);
        lastCalculateLevel = current;
        return stageSoulReward;
    }

    /// <summary>The same with everything that devils, artifacts and purchases add.</summary>
    public double GetTotalSoulReward() => GetStageReward()
        * (1 + (GlobalVariable.rebirthSoulReward + GlobalVariable.soulDropReward + GlobalVariable.soulBuffReward) / Everything);

    /// <param name="isDouble">1 for twice the souls, which costs diamonds.</param>
    public void SendHeroRebon(uint isDouble)
    {
        (times, soulsBefore) = (isDouble == 0 ? 1 : 2, playerModel.soul);
        HotFixMode.Network.SendCovered(MessageID.MSG_HERO_REBIRTH_REQ, new Msg_HeroRebirthReq { bdouble = isDouble });
    }

    private void ReceiveHeroReborn(Msg_HeroRebirthAck answer)
    {
        if (playerModel.serverRoleLoginAck is { } role)
            role.relivetimes++;
        BeReborn(rebirths + 1, Math.Floor(GetTotalSoulReward() * times));
    }

    private void BeReborn(uint count, double souls)
    {
        (rebirths, PaidSouls) = (count, souls);
        HotFixMode.GameModel.OnReborn();
        BattleEventArg.Raise(this, BattleEventArg.BattleNotifyEvent.OnReborn, this);
        HotFixMode.Audio.PlayUISound("chongsheng.wav");
        SendViewEvent(UINotifyEventArg.UINotifyEvent.OnReborn);
    }

    private void Forget()
    {
        stageSoulReward = 0;
        lastCalculateLevel = 1;
    }
}
