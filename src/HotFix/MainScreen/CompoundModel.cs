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
        heroes.Clear();
        HotFixMode.GameModel.GetModel<DevilModel>().devilList.Clear();
        owned.ForEach(AddHeroToDic);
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

    /// <summary>Adds a unit here and to the roster, unless it is there already.</summary>
    public void AddHeroToDic(HeroItem hero)
    {
        if (heroes.TryAdd(hero.guid, hero))
            HotFixMode.GameModel.GetModel<DevilModel>().AddDevil(hero);
    }

    /// <summary>Removes a unit here and from the roster.</summary>
    public void RemoveHeroFromDic(ulong guid)
    {
        if (heroes.Remove(guid, out var hero))
            HotFixMode.GameModel.GetModel<DevilModel>().RemoveDevil(hero);
    }

    /// <summary>Switches one of the timed functions on (1) or off (0).</summary>
    public void SendChangeTime(uint functype, uint flag) =>
        HotFixMode.Network.Send(MessageID.MSG_FUNC_CHANGE_REQ, new Msg_FuncChangeReq { functype = functype, flag = flag });

    public List<HeroItem> GetBattleHeros() => [.. battleHero.Values];

    /// <summary>Opens the bar of summon energy.</summary>
    public void SendCompoundUnlock() => HotFixMode.Network.Send(MessageID.MSG_HERO_CALLTIME_REQ, new Msg_Request());
}
