/*
 * Celebrates an awakening by setting the devil's present numbers against those that DevilAwakeView
 * read before it sent the request, and tells the other views about the fighting value once it is
 * closed.
 */
namespace HotFix.Kestrav;

/// <summary>A devil has woken up. It is opened with him and his numbers of before, the awakening last.</summary>
[UIView("Devil")]
public sealed class DevilAwakeSuccessView(SceneObject sceneObject) : GainView(sceneObject)
{
    private const int LastOfFirstStage = 10;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var devil = (DevilData)parameters[0]!;
        long[] before = (long[])parameters[1]!;
        // Level 10 still belongs to the first stage: a devil who goes from 9 to 11 gets the second
        // banner, and a gain of 2 beside his level.
        ShowBanner(devil.awakeLv <= LastOfFirstStage ? "juexing" : "zhongji");
        EXTool.LoadSkeletonIcon(Find("icon"), devil.config.path);
        SetText("name", devil.name ?? "");
        Write(sceneObject, "levelval", FormattableString.Invariant($"{HotFixMode.Localization.Get("Devil_Awake_Title20")}<color=#FFC320>{devil.awakeLv}</color>"),
            Gain(devil.awakeLv - before[^1]));
        WriteNumbers(Find("attr")!, before, DevilNumbers.Read(devil));
        Begin("successroot", opensAt: 1);
    }

    protected override void OnClickClose(SceneObject go)
    {
        base.OnClickClose(go);
        SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdataFightValue);
    }
}
