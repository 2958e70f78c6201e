using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// The health of the valley's boss: as many bars as his level, one behind the other. Made of the template
/// "UI/View/MagicVally/BossLives", whose keys belong to the view.
/// </summary>
internal sealed class BossLives(SceneObject view)
{
    private const float SlowestFall = 1.6f;
    private const float FallSeconds = 0.3f;
    private const float FallShare = 0.7f;

    private readonly UISlicedFilledImage front = EXTool.GetReferceKey<UISlicedFilledImage>(view, "BossProgressMask")!;
    private readonly UISlicedFilledImage back = EXTool.GetReferceKey<UISlicedFilledImage>(view, "BossProgress_2")!;
    private int level = 1;
    private double fullHealth = 1;

    /// <summary>In bars: what is shown, and what it falls to.</summary>
    private float currentBloodAmout;
    private float bloodTargetAmount;
    private bool isPlayingBloodAni;
    private int lastBloodIndex = -1;

    /// <summary>Names the boss of a level and shows his health.</summary>
    public void Show(int level, double fullHealth, double health)
    {
        (this.level, this.fullHealth) = (level, Math.Max(1, fullHealth));
        EXTool.SetText(view, "BossName", EXTool.Format("Magic_Vally_27", level));
        isPlayingBloodAni = false;
        currentBloodAmout = CountBars(health);
        Draw();
    }

    /// <summary>The next boss stands there: his bars are full before they fall to the health that he was left.</summary>
    public void ShowNext(int level, double fullHealth, double health)
    {
        Show(level, fullHealth, fullHealth);
        FallTo(health);
    }

    public void FallTo(double health)
    {
        bloodTargetAmount = CountBars(health);
        isPlayingBloodAni = true;
    }

    public void OnUpdate()
    {
        if (!isPlayingBloodAni)
            return;
        float speed = Math.Max(SlowestFall, Math.Abs((bloodTargetAmount - currentBloodAmout) / FallSeconds * FallShare));
        currentBloodAmout -= speed * GameEngine.Current.Clock.DeltaTime;
        if (currentBloodAmout <= bloodTargetAmount)
            (currentBloodAmout, isPlayingBloodAni) = (bloodTargetAmount, false);
        Draw();
    }

    private float CountBars(double health) => (float)(Math.Clamp(health / fullHealth, 0, 1) * level);

    private void Draw()
    {
        int whole = (int)currentBloodAmout;
        front.fillAmount = currentBloodAmout - whole;
        if (whole == lastBloodIndex)
            return;
        lastBloodIndex = whole;
        Paint(front, whole);
        back.Owner.SetActive(whole > 0);
        Paint(back, Math.Max(0, whole - 1));
        EXTool.SetText(view, "BossHpNumber", "X" + whole.ToString(CultureInfo.InvariantCulture));
    }

    private static void Paint(UISlicedFilledImage bar, int index) =>
        bar.sprite = AtlasLoader.LoadSprite("Valley", EXTool.GetMagicVallyBloodSpriteName(index));
}
