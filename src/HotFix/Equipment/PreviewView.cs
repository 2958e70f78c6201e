/*
 * Fills one line for each fighting kind with its name, level and current bonus, read from
 * HandbookModel once on entering.
 */
namespace HotFix.Kestrav;

/// <summary>What the milestones of each fighting kind give to everybody in battle.</summary>
[UIView("Handbook")]
public sealed class PreviewView(SceneObject sceneObject) : UIView(sceneObject)
{
    /// <summary>
    /// Object names in the order of the kinds: kind 1 is found at index 0, so reordering would put
    /// bonuses on the wrong lines.
    /// </summary>
    private static readonly string[] Kinds = ["shouhu", "zhanshi", "fashi", "jisi"];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();
        for (int type = 1; type <= Kinds.Length; type++)
        {
            string name = HotFixMode.Localization.Get(FormattableString.Invariant($"Handbook_{type + 3}"));
            // Whole-number division: 250 shows as 2, and a kind without a claimed milestone shows
            // 0.
            int value = (handbookModel.GetNow(type)?.activation_value ?? 0) / 100;
            string bonus = EXTool.Format(FormattableString.Invariant($"collect_txt_call_{type + 7}"), FormattableString.Invariant($"<color=#52D471>{value}</color>"));
            EXTool.SetText(Find(Kinds[type - 1]), "text", EXTool.Format("Handbook_Bonus", name, handbookModel.GetLevel(type), bonus));
        }
    }
}
