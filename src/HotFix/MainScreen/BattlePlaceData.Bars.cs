using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

/// <summary>How somebody on a battle position is: health and magic, and how long his skill rests.</summary>
public sealed partial class BattlePlaceData
{
    private const int StepTime = 20;

    /// <summary>Parts of a bar that it moves in a second of battle time, were each step a frame.</summary>
    private const float BarSpeed = 6;

    private bool skillCDRun;
    private float cd;
    private float cdTime;
    private bool gotoBattleCDRun;
    private float gotoBattleMaskCDTime;
    private bool isDestroy;

    private UISlicedFilledImage HpBar => EXTool.GetReferceKey<UISlicedFilledImage>(go, "hpImage")!;

    private UISlicedFilledImage MpBar => EXTool.GetReferceKey<UISlicedFilledImage>(go, "mpImage")!;

    private UISlicedFilledImage SkillMask => EXTool.GetReferceKey<UISlicedFilledImage>(go, "skill")!;

    public void HeroMpChange(LocalHero hero)
    {
        if (IsShown(hero))
            MpBar.fillAmount = (float)hero.mp / hero.m_MaxMp;
    }

    public void HeroHpChange(LocalHero hero)
    {
        if (IsShown(hero))
            ShowHpOrMpChange(HpBar, (float)hero.hp / hero.m_MaxHp, (float)hero.m_LastHp / hero.m_MaxHp).Forget();
    }

    /// <summary>Everybody begins a stage whole and rested.</summary>
    public void ResetStatu()
    {
        if (!IsOpen)
            return;
        IsDie = isDestroy = skillCDRun = false;
        Show("deadImage", false);
        ResetBars();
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

    public void OnUpdate()
    {
        if (skillCDRun)
            CountSkill();
        if (gotoBattleCDRun)
            CountEntry();
    }

    /// <summary>Ends the bars' motion; the slot stays as it is.</summary>
    public void OnExit() => isDestroy = true;

    private bool IsShown(LocalHero hero) => IsOpen && guid != 0 && guid == hero.heroItem?.guid;

    private void ResetBars()
    {
        SkillMask.fillAmount = 0;
        EXTool.SetText(go, "skillText", "");
        HpBar.fillAmount = MpBar.fillAmount = 1;
    }

    private void CountSkill()
    {
        cdTime += GlobalVariable.battleDeltaTime;
        float left = cd <= 0 ? 0 : 1 - MathF.Min(cdTime / cd, 1);
        SkillMask.fillAmount = left;
        ShowRest();
        if (left > 0)
            return;
        skillCDRun = false;
        EXTool.SetText(go, "skillText", "");
    }

    private void ShowRest() => EXTool.SetText(go, "skillText", FormattableString.Invariant($"{(int)(cd - cdTime)}s"));

    private void StartEntryMask()
    {
        EXTool.GetReferceKey<UISlicedFilledImage>(go, "gotoBattleCDMask")!.fillAmount = 1;
        Show("gotoBattleCDMask", true);
        (gotoBattleMaskCDTime, gotoBattleCDRun) = (0, true);
    }

    private void CountEntry()
    {
        gotoBattleMaskCDTime += GameEngine.Current.Clock.DeltaTime;
        float left = 1 - MathF.Min(gotoBattleMaskCDTime, 1);
        EXTool.GetReferceKey<UISlicedFilledImage>(go, "gotoBattleCDMask")!.fillAmount = left;
        if (left > 0)
            return;
        gotoBattleCDRun = false;
        Show("gotoBattleCDMask", false);
    }

    /// <summary>Moves a bar from its last fill to the new one.</summary>
    private async Task ShowHpOrMpChange(UISlicedFilledImage bar, float curFill, float lastFill)
    {
        float step = BarSpeed * GlobalVariable.battleDeltaTime;
        // A battle that stands still would never get there.
        for (float moved = 0; step > 0 && moved <= 1 && MathF.Abs(curFill - lastFill) > step; moved += step)
        {
            if (isDestroy || IsDie || view.isStopRefreshHp || !go.Exists())
                return;
            lastFill += curFill > lastFill ? step : -step;
            bar.fillAmount = lastFill;
            await GameEngine.Current.Scheduler.Delay(StepTime);
        }
        if (!isDestroy && !IsDie && !view.isStopRefreshHp && go.Exists())
            bar.fillAmount = curFill;
    }
}
