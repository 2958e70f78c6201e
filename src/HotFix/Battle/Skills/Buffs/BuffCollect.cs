namespace HotFix.Kestrav.Battle;

/// <summary>The buffs of one character, and the signs that it carries of them.</summary>
public sealed class BuffCollect
{
    private const string Signless = "0";

    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly List<BuffLogo> buffLogoList = [];
    private readonly List<BuffShow> buffShowList = [];
    private Character owner = null!;

    public void OnInit(Character character) => owner = character;

    /// <summary>
    /// Gives a buff, or again what its group already has: the first buff of a group says what the group does, later ones renew it. The
    /// longest time given so far holds.
    /// </summary>
    public void AddBuff(int buffId, float during, int buffCoefficient, Character sender)
    {
        if (battleModel.GetBuffConfig(buffId) is not { } row)
            return;
        var group = Find(row);
        if (group is null)
            buffLogoList.Add(group = new BuffLogo(owner, row));
        group.during = MathF.Max(group.during, during);
        group.AddBuff(buffCoefficient, sender);
        // The first bite of a fire can be the last.
        if (owner.isDie || row.art_id is Signless or "")
            return;
        if (buffShowList.Find(show => show.buffId == buffId) is { } shown)
        {
            shown.SetDuring(during);
            return;
        }
        var sign = new BuffShow(owner, row, during);
        buffShowList.Add(sign);
        sign.OnInit().Forget();
    }

    /// <summary>Ends the whole group of a buff.</summary>
    public void RemoveBuff(int buffId)
    {
        if (battleModel.GetBuffConfig(buffId) is not { } row)
            return;
        if (Find(row) is { } group)
            End(group);
        if (buffShowList.Find(show => show.buffId == buffId) is { } sign)
            End(sign);
    }

    public void OnUpdate()
    {
        // What happens in one group can end others, or everything with the owner.
        for (int i = buffLogoList.Count - 1; i >= 0; i--)
            if (i < buffLogoList.Count && buffLogoList[i] is var group && group.OnUpdate())
                End(group);
        for (int i = buffShowList.Count - 1; i >= 0; i--)
            if (buffShowList[i].OnUpdate())
                End(buffShowList[i]);
    }

    public void OnDestroy()
    {
        while (buffLogoList.Count > 0)
            End(buffLogoList[^1]);
        while (buffShowList.Count > 0)
            End(buffShowList[^1]);
    }

    private BuffLogo? Find(BuffConfig row) => buffLogoList.Find(group => group.logoId == row.logo);

    private void End(BuffLogo group)
    {
        buffLogoList.Remove(group);
        group.OnDestroy();
    }

    private void End(BuffShow sign)
    {
        buffShowList.Remove(sign);
        sign.OnDestroy();
    }
}
