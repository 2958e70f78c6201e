/*
 * Drives a slot's health and magic bars and two counters: the rest of its skill and the mask over
 * a unit that has just joined. Game events set a bar or start a counter, and OnUpdate carries the
 * motion on. The counters stop themselves, while OnExit halts the health bar until ResetStatu. cd
 * and cdTime keep their values after a rest, because NotifyAddCharacter hands on their difference
 * as the time that remains.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

/// <summary>How somebody on a battle position is: health and magic, and how long his skill rests.</summary>
public sealed partial class BattlePlaceData
{
    private PluginRefershData health = null!;
    private bool skillCDRun;
    private float cd;
    private float cdTime;
    private bool gotoBattleCDRun;
    private float gotoBattleMaskCDTime;
    private bool isDestroy;

    private UISlicedFilledImage MpBar => Find<UISlicedFilledImage>("mpImage");

    private UISlicedFilledImage SkillMask => Find<UISlicedFilledImage>("skill");

    public void HeroMpChange(LocalHero hero)
    {
        if (IsShown(hero))
            MpBar.fillAmount = (float)hero.mp / hero.m_MaxMp;
    }

    public void HeroHpChange(LocalHero hero)
    {
        if (IsShown(hero))
            health.MoveTo((float)hero.hp / hero.m_MaxHp);
    }

    /// <summary>Everybody begins a stage whole and rested.</summary>
    public void ResetStatu()
    {
        if (!IsOpen)
            return;
        IsDie = isDestroy = skillCDRun = false;
        Show("deadImage", false);
        ResetBars();
        // Elapsed equals total, so NotifyAddCharacter passes on a remaining rest of 0.
        cdTime = cd;
    }

    /// <summary>The skill was cast and rests now.</summary>
    public void TriggerSkill(Skill skill)
    {
        if (!IsOpen || guid == 0)
            return;
        (cd, cdTime, skillCDRun) = (skill.cd, skill.cdTime, true);
        Show("skill", true);
        SkillMask.fillAmount = 1;
        ShowRest();
    }

    /// <summary>
    /// Health moves in unscaled time, the skill rests in battle time, and the entry mask follows
    /// the clock's DeltaTime. A fallen unit's skill goes on resting, since IsDie holds up just the
    /// health bar.
    /// </summary>
    public void OnUpdate()
    {
        if (!isDestroy && !IsDie && !view.isStopRefreshHp)
            health.OnUpdate(GameEngine.Current.Clock.UnscaledDeltaTime);
        if (skillCDRun)
            CountSkill();
        if (gotoBattleCDRun)
            CountEntry();
    }

    /// <summary>Ends the bars' motion, and the burst for a newcomer, which would come again with the screen. The slot stays as it is.</summary>
    public void OnExit()
    {
        isDestroy = true;
        Show("UI_shangzhenxiaoguo", false);
    }

    private bool IsShown(LocalHero hero) => IsOpen && guid != 0 && guid == hero.heroItem?.guid;

    private void ResetBars()
    {
        SkillMask.fillAmount = 0;
        SetText("skillText", "");
        health.Set(1);
        MpBar.fillAmount = 1;
    }

    private void CountSkill()
    {
        cdTime += GlobalVariable.battleDeltaTime;
        // cdTime counts up: with cd 8 and cdTime 2 the mask covers 0.75 and the text says 6s. A cd
        // of 0 or less ends the rest at once, without a division by zero.
        float left = cd <= 0 ? 0 : 1 - MathF.Min(cdTime / cd, 1);
        SkillMask.fillAmount = left;
        ShowRest();
        if (left > 0)
            return;
        skillCDRun = false;
        SetText("skillText", "");
    }

    private void ShowRest() => SetText("skillText", FormattableString.Invariant($"{(int)(cd - cdTime)}s"));

    private void StartEntryMask()
    {
        Find<UISlicedFilledImage>("gotoBattleCDMask").fillAmount = 1;
        Show("gotoBattleCDMask", true);
        (gotoBattleMaskCDTime, gotoBattleCDRun) = (0, true);
    }

    private void CountEntry()
    {
        gotoBattleMaskCDTime += GameEngine.Current.Clock.DeltaTime;
        float left = 1 - MathF.Min(gotoBattleMaskCDTime, 1);
        Find<UISlicedFilledImage>("gotoBattleCDMask").fillAmount = left;
        if (left > 0)
            return;
        gotoBattleCDRun = false;
        // Emptying the mask isn't enough: BoardHand.DropOnPosition refuses figures while this
        // object is active.
        Show("gotoBattleCDMask", false);
    }
}
