using LocalServer;

namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Is reborn at the wall, which three defeats in a row are, and if it is a habit also before leaving.</summary>
internal sealed class Rebirth : Pastime
{
    private const int Patience = 3;

    /// <summary>The game's advice comes a second time then. Before, only the guide and the first steps lead a newcomer here.</summary>
    private const int PatienceOfNewcomer = 7;

    private const int SecondsOfLife = 240;
    private const int SecondsToLeave = 5;

    private int last = -SecondsOfLife;

    public override int Every => 1;

    public override int EveryForNewcomer => 5;

    public override TaskCondition Fulfils => TaskCondition.Rebirth;

    public override int Function => GameFunction.Rebirth;

    public override void Do(Player me)
    {
        int stage = Self.currentLevel;
        bool leaves = me.Habits.LeavesReborn && me.SecondsLeft <= SecondsToLeave && stage >= BestStage * 0.7;
        bool isShown = !me.IsNew || last < 0 || me.IsAskedFor(Fulfils);
        if (stage < Self.defaultParam[GameParameter.RebirthStage] || me.Diary.Seconds - last <= SecondsOfLife || (me.Losses < (isShown ? Patience : PatienceOfNewcomer) && !leaves))
            return;
        double souls = Has(CoinEnum.Soul);
        HotFixMode.GameModel.GetModel<RebornModel>().SendHeroRebon(0);
        me.HearServer();
        me.ForgetLosses();
        last = me.Diary.Seconds;
        me.Diary.Write($"reborn from stage {stage}: {Diary.Short(Has(CoinEnum.Soul) - souls)} souls");
        me.Diary.Note("first rebirth");
    }
}
