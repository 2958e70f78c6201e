/*
 * Runs the screen of a valley fight. Between OnEnter and OnExit, battle events feed the damage
 * ranking, the boss's bars and the model's boosLeftHp, while OnUpdate moves the clock and the bar
 * animation. Both the expired clock and the confirmed leave question end in ShowResult, which sets
 * isShowVictroy and opens the result view with the total damage. From then on hurt and health
 * events are ignored here, so this view no longer changes the numbers that the result reports.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static BattleEventArg;

/// <summary>The fight in the valley: the boss's bars run down, the clock as well, and one sees who strikes hardest.</summary>
[UIView("MagicVally")]
public sealed class MagicVallyFightView : UIView, IUpdate
{
    private const string Music = "zhandou3.mp3";
    private const string LeaveQuestion = "Magic_Vally_40";

    private readonly MagicVallyModel magicVallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    private readonly BossLives lives;
    private MagicVallyBattle? magicBattle;
    private DamageRanking? ranking;
    private double bestDamage;
    private int shownSeconds = -1;

    /// <summary>The result is shown, and nothing counts any more.</summary>
    private bool isShowVictroy;

    public MagicVallyFightView(SceneObject sceneObject) : base(sceneObject)
    {
        lives = new BossLives(sceneObject);
        OnClick("Option", static () => HotFixMode.UI.Open<MainSetView>());
        OnClick("AwayBtn", () => HotFixMode.UI.Ask(LeaveQuestion, ShowResult));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Audio.PlayBackgroundMusic(Music);
        HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);
        // Null when the current battle is of another kind; OnUpdate then does nothing, so neither
        // the clock nor the bars move.
        magicBattle = HotFixMode.Battle.GetCurrentBattle() as MagicVallyBattle;
        isShowVictroy = false;
        bestDamage = magicVallyModel.magicServerData?.mostdmg ?? 0;
        int level = magicVallyModel.currentLevel;
        lives.Show(level, magicVallyModel.HealthOf(level), magicVallyModel.boosLeftHp);
        ranking = new DamageRanking(sceneObject);
        ShowDamage();
        LoadHud().Forget();
    }

    public override void OnExit()
    {
        base.OnExit();
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
    }

    public void OnUpdate()
    {
        if (magicBattle is null)
            return;
        ShowTimeLeft((int)Math.Max(0, magicBattle.battleLeftTime));
        lives.OnUpdate();
        ranking?.OnUpdate();
        // This stays true on later updates while the view is open; the flag in ShowResult turns
        // the repeats away.
        if (magicBattle.battleLeftTime <= 0)
            ShowResult();
    }

    private async Task LoadHud()
    {
        await LoadUIComponent(UIComponentEnum.BattleControllerCom, Find("AutoController")!);
        if (await LoadUIComponent(UIComponentEnum.BattlePosCom, Find("BattlePos")!) is UIBattlePlace places)
            places.SetBattlePlaceCanvas(this);
        await LoadUIComponent(UIComponentEnum.SoulFightValue, Find("Fight")!);
        await LoadUIComponent(UIComponentEnum.GoodsCom, Find("Goods")!);
    }

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // The level and health are read from the model, not from the event, so both must have
            // moved on to the next boss before it is raised.
            case BattleNotifyEvent.MagicVallyUpdateLevel:
                int level = magicVallyModel.currentLevel;
                lives.ShowNext(level, magicVallyModel.HealthOf(level), magicVallyModel.boosLeftHp);
                break;
            // Counts only when the sender is a local hero with a heroItem, whose guid is the key
            // in the ranking, and an amount can be read from the news.
            case BattleNotifyEvent.BattleHurtNotify when !isShowVictroy && sender is LocalHero { heroItem: { } hero } && BattleNews.BattleHurtNotify.TryRead(news, out long hurt):
                ranking?.CalculateDamage(hero.guid, hurt);
                ShowDamage();
                break;
            case BattleNotifyEvent.HpChangeNotify when !isShowVictroy && news.param is Boss boss:
                // This may be below 0, and is kept so: UpdateLevelData adds it to the next boss's
                // health, so -30 before a boss of 1000 leaves 970. The bars clamp it to 0.
                magicVallyModel.boosLeftHp = boss.hp;
                lives.FallTo(boss.hp);
                break;
        }
    }

    private void ShowDamage()
    {
        double damage = ranking?.totalHurt ?? 0;
        // The record follows the fight once it is passed: a server record of 500 and 620 damage
        // show 620 in both texts.
        bestDamage = Math.Max(bestDamage, damage);
        SetText("CurrentDamage", EXTool.GetBigLongNumber(damage));
        SetText("BestDamage", EXTool.GetBigLongNumber(bestDamage));
    }

    private void ShowTimeLeft(int seconds)
    {
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        string label = $"<size=28><color=#C9B8EE>{HotFixMode.Localization.Get("Magic_Vally_37")}</color></size>";
        SetText("LeftTimeText", $"{label}   {EXTool.FormatTime2(seconds)}");
    }

    /// <summary>Ends the fight, once: the time is over, or the player leaves.</summary>
    private void ShowResult()
    {
        if (isShowVictroy)
            return;
        // Set before the calls below, so that a second end, by clock or by question, finds it.
        isShowVictroy = true;
        // Time can run out while the question is still open.
        HotFixMode.UI.TakeBack(LeaveQuestion);
        ranking?.UpdateRank();
        HotFixMode.UI.Open<MagicVallyVictory>(ranking?.totalHurt ?? 0);
    }
}
