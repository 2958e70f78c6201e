namespace HotFix.Kestrav;

/// <summary>The merge board: every devil that the role owns, and those that stand in front.</summary>
[GameModel]
public sealed class CompoundModel : GameModel
{
    /// <summary>All devils by their id. Other models hold the same records.</summary>
    public Dictionary<ulong, HeroItem> heroes = [];

    /// <summary>Those on the six battle places.</summary>
    public Dictionary<ulong, HeroItem> battleHero = [];

    /// <summary>The board may be used.</summary>
    public bool isUnlock;

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        var owned = HotFixMode.GameModel.GetModel<PlayerModel>().serverRoleLoginAck?.herolists ?? [];
        heroes = owned.ToDictionary(static hero => hero.guid);
        battleHero = owned.Where(static hero => hero.pos > 0).ToDictionary(static hero => hero.guid);
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        heroes.Clear();
        battleHero.Clear();
        isUnlock = false;
        GlobalVariable.isAutoSkill = false;
    }

    public List<HeroItem> GetBattleHeros() => [.. battleHero.Values];

    /// <summary>Opens the bar of summon energy.</summary>
    public void SendCompoundUnlock() => HotFixMode.Network.Send(MessageID.MSG_HERO_CALLTIME_REQ, new Msg_Request());
}
