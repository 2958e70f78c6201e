/*
 * Dresses a board figure in the signs of its unit and plays the text of a merge's reward.
 * HeroInformation fills in picture, type, grade and shadow size from the unit's config row, and
 * leaves to ShowMarks which signs are seen. ShowMarks needs no config row, only the body and two
 * flags. No state is kept here: parts are looked up by key on each call.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>What a figure of the board tells about its unit.</summary>
internal static class BoardLabels
{
    /// <summary>Shows who the figure is.</summary>
    public static void HeroInformation(SceneObject obj, int id, int position)
    {
        // Without a config row the figure stays exactly as it was.
        if (HotFixMode.GameModel.GetModel<CharacterModel>().GetCharcterConfig(id) is not { } row)
            return;
        var body = EXTool.GetReferceKey(obj, "heroBody");
        EXTool.TrySetActive(EXTool.GetReferceKey(obj, "high"), false);
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(body, "figure"), row.path);
        bool isDevil = row.IsDevil;
        EXTool.ShowDevilTypeIcon(EXTool.GetReferceKey<Image>(body, "type"), row.type);
        ShowMarks(body, isDevil, position == 0);
        if (EXTool.GetReferceKey(body, "Shadow") is { } shadow)
            shadow.Transform.SetSize(isDevil ? 130 : 104, isDevil ? 32 : 26);
        // Devils need no numeral, as ShowMarks hides their grade.
        if (!isDevil && EXTool.GetReferceKey<Text>(body, "gradeText") is { } grade)
            grade.Value = EXTool.GetRomanNumber(row.grade);
    }

    public static void ShowMarks(SceneObject? body, bool isDevil, bool isOnBoard)
    {
        // Position 0 counts as on the board; elsewhere all three signs are off.
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "grade"), isOnBoard && !isDevil);
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "type"), isOnBoard && isDevil);
        EXTool.TrySetActive(EXTool.GetReferceKey(body, "Shadow"), isOnBoard);
    }

    /// <summary>Lets what a merge has paid rise above the new unit for a second.</summary>
    public static void ShowReward(SceneObject figure, int amount)
    {
        if (amount <= 0 || EXTool.GetReferceKey(figure, "compoundReward") is not { } reward)
            return;
        EXTool.SetText(reward, "rewardNum", FormattableString.Invariant($"+{amount}"));
        reward.SetActive(true);
        // Read before the drop, so that the end can restore it: from 50 the text starts at 40,
        // rises to 60 and returns to 50 once hidden.
        float y = reward.Transform.LocalPosition.Y;
        reward.Transform.LocalPosition -= new Vector3(0, 10, 0);
        reward.Transform.LocalScale = new Vector3(0.4f);
        reward.Sequence().Append(reward.Transform.MoveLocalY(y + 10, 0.6f)).Join(reward.Transform.ScaleTo(1, 0.3f).With(Ease.Overshoot))
            .CallAt(1, () =>
            {
                reward.SetActive(false);
                reward.Transform.LocalPosition = reward.Transform.LocalPosition with { Y = y };
            });
    }
}
