using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>
/// The bonuses for company: enough devils of some kinds in front make all of them stronger. They are reckoned from zero whenever
/// somebody comes or goes, so that none is ever given twice or left behind.
/// </summary>
[GameModel]
public sealed class YokeModel : GameModel
{
    private CompoundModel compoundModel = null!;
    private DevilModel devilModel = null!;

    /// <summary>Every bonus, in the order of the table.</summary>
    public List<YokeData> yokeList { get; } = [];

    /// <summary>The bonuses of each group; one of them at most is in effect.</summary>
    public Dictionary<int, List<int>> yokeIdDic { get; } = [];

    /// <summary>Those in effect.</summary>
    public List<YokeData> curEffectYokeList { get; } = [];

    public override void OnInit()
    {
        base.OnInit();
        compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
        devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
        foreach (var row in HotFixMode.DataTable.LoadRows<YokeBuffConfig>())
        {
            if (GetYokeBuff(row.ID) is null)
                yokeList.Add(new YokeData(row));
            if (!yokeIdDic.TryGetValue(row.group_id, out var members))
                yokeIdDic[row.group_id] = members = [];
            members.Add(row.ID);
        }
        HotFixMode.Event.AddListener<UINotifyEventArg>(HandleUIEvnetNotify);
        HotFixMode.Event.AddListener<BattleEventArg>(HandleBattleNotify);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        Reckon();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        curEffectYokeList.Clear();
        yokeList.ForEach(static yoke => yoke.isActiva = false);
    }

    public YokeData? GetYokeBuff(int id) => yokeList.Find(yoke => yoke.ID == id);

    private void HandleUIEvnetNotify(object? sender, IEventArgs? arg)
    {
        switch (arg)
        {
            case UINotifyEventArg { notifyEvnet: UINotifyEvent.BattleHeroDataInit }:
                Change();
                break;
            case not null when ViewNews.RemoveBattlePlace.TryRead(arg, out var leaving):
                if (devilModel.GetDevil(leaving.Gone) is { } devil)
                {
                    devil.ClearYokeBuffAttribute();
                    devil.ClearHandbookAttributes();
                }
                Change();
                break;
            case not null when ViewNews.AddBattlePlace.TryRead(arg, out var placing) && placing is { Before: 0, Position: not 0 }:
                Change();
                HotFixMode.GameModel.GetModel<HandbookModel>().AddAttribtes();
                break;
        }
    }

    /// <summary>Whoever joins a running battle recovers magic like the others.</summary>
    private void HandleBattleNotify(object? sender, IEventArgs? arg)
    {
        if (arg is BattleEventArg { notifyEvnet: BattleNotifyEvent.AddCharacter, param: LocalHero hero })
            hero.SetAutoResumeMp(GetMagicRecovery());
    }

    private void Change()
    {
        Reckon();
        SendViewEvent(UINotifyEvent.UpdateYoke);
    }

    private void Reckon()
    {
        List<DevilData> placed = [.. compoundModel.GetBattleHeros().Select(hero => devilModel.GetDevil(hero.guid)).OfType<DevilData>()];
        var best = new Dictionary<int, YokeData>();
        // Of a group the last one counts whose company is complete.
        foreach (var yoke in yokeList)
            if (yoke.IsMetBy(placed))
                best[yoke.group_id] = yoke;
        curEffectYokeList.Clear();
        placed.ForEach(static devil => devil.ClearYokeBuffAttribute());
        foreach (var yoke in yokeList)
        {
            yoke.isActiva = best.GetValueOrDefault(yoke.group_id) == yoke;
            if (!yoke.isActiva)
                continue;
            curEffectYokeList.Add(yoke);
            yoke.GiveAttributes(placed);
        }
        int recovery = GetMagicRecovery();
        foreach (var hero in HotFixMode.Character.GetCharactersListStandPoint(0).OfType<LocalHero>())
            hero.SetAutoResumeMp(recovery);
    }

    private int GetMagicRecovery()
    {
        foreach (var yoke in curEffectYokeList)
            if (yoke.FindMagicRecovery() is { } recovery)
                return recovery;
        return HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.MagicRecovery];
    }
}
