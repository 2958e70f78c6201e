using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Covers the game while an answer is awaited. After 20 seconds of game time the player may give up.</summary>
[UIView("Interim")]
public sealed class InterimView : UIView, IUpdate
{
    private const float autoCloseTime = 20;

    private readonly Text? tipText;
    private float timeCount;
    private InterimTyep state;
    private double changeTime;

    /// <summary>The overlay never only flashes up: it stays at least that long.</summary>
    private float countdownToDeath = 0.2f;

    private bool death;
    private bool isAsked;

    public InterimView(SceneObject sceneObject) : base(sceneObject) => tipText = EXTool.GetReferceKey<Text>(sceneObject, "Text");

    private static EngineClock Clock => GameEngine.Current.Clock;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        state = parameters is [InterimTyep kind, ..] ? kind : InterimTyep.general;
        openWithAni(OpenAnimationEnum.Alpha);
    }

    /// <summary>Asks the overlay to go as soon as it has been seen.</summary>
    public void SentenceDeath() => death = true;

    public void OnUpdate()
    {
        if (timeCount < autoCloseTime)
            timeCount += Clock.DeltaTime;
        else if (!isAsked)
            AskToGiveUp();

        if (Clock.RealTime - changeTime > 1)
            DynamicChangeText();

        if (countdownToDeath >= 0)
            countdownToDeath -= Clock.DeltaTime;
        if (countdownToDeath < 0 && death)
            HotFixMode.UI.RemoveUI(this, isDestroy: true);
    }

    private void DynamicChangeText()
    {
        changeTime = Clock.RealTime;
        if (tipText is not null)
            tipText.Value = EXTool.WithDots("Interim_Text_" + ((int)state).ToString(CultureInfo.InvariantCulture), changeTime);
    }

    private void AskToGiveUp()
    {
        isAsked = true;
        HotFixMode.UI.Tell("Launcher_19", () =>
        {
            // The answer may have come while he was reading.
            if (!isClose)
                HotFixMode.GameModel.GetModel<AccountModel>().GiveUp();
        });
    }
}
