/*
 * Fills a window for one artifact and leaves to subclasses where suit pieces come from, how many
 * bonuses are lit and what a touch does. ShowArtifact draws the card, then looks up the suit:
 * without a row ShowLines runs, with one ShowSuit. The row sets are made once in the constructor
 * and hidden before they are filled again, so the same window can turn to another artifact.
 */
using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// A window about one artifact, made of the shared piece "ArtifactWindow": its card, then its enchantments or the pieces of its suit with what wearing
/// them adds. An artifact without either explains what the qualities mean.
/// </summary>
public abstract class ArtifactWindowView : UIView
{
    /// <summary>
    /// Anchored position that Mark gives the select frame once it hangs under a piece, so it counts
    /// from that piece.
    /// </summary>
    private static readonly Vector2 MarkPlace = new(0, 70);

    /// <summary>The qualities outside suits with their colours.</summary>
    private static readonly (int Quality, string Color)[] Qualities = [(0, "#C4D7EA"), (2, "#4694FD"), (3, "#A249FD"), (4, "#DA3E3E"), (5, "#FFDA2D")];

    protected readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();

    private readonly SceneObject single;
    private readonly SceneObject suit;
    private readonly SceneObject suitselect;
    private readonly RowCopies lines;
    private readonly RowCopies pieces;
    private readonly RowCopies effects;

    protected ArtifactWindowView(SceneObject sceneObject) : base(sceneObject)
    {
        (topCell, single, suit, suitselect) = (Find("Cell")!, Find("single")!, Find("suit")!, Find("suitselect")!);
        lines = new RowCopies(EXTool.GetReferceKey(single, "desc")!);
        pieces = new RowCopies(EXTool.GetReferceKey(suitselect, "item")!);
        effects = new RowCopies(EXTool.GetReferceKey(suit, "desc")!);
    }

    /// <summary>The artifact's card.</summary>
    protected SceneObject topCell { get; }

    /// <summary>Shows everything about an artifact.</summary>
    protected virtual void ShowArtifact(ArtifactData artifact)
    {
        EXTool.ShowArtifactItem(topCell, artifact, 1);
        // A suit id without an entry gives null. All three areas are switched by this one test, so
        // single never shows together with suit and suitselect.
        var row = artifactModel.artifactSuitDic.GetValueOrDefault(artifact.config.suit);
        single.SetActive(row is null);
        suit.SetActive(row is not null);
        suitselect.SetActive(row is not null);
        if (row is null)
            ShowLines(artifact);
        else
            ShowSuit(row, artifact.EquipID);
    }

    /// <summary>The piece of the suit to show for a kind; null for one that is missing.</summary>
    protected abstract ArtifactData? FindPiece(int kind);

    /// <summary>How many bonuses of the suit are lit.</summary>
    protected abstract int CountEffects(ArtifactSuitConfig suit);

    /// <summary>Whether a piece lies in the dark.</summary>
    protected virtual bool IsDark(ArtifactData piece) => false;

    /// <summary>A piece of the suit was touched; true when the window turns to it.</summary>
    protected abstract bool OnClickSuitItem(ArtifactData piece);

    private void ShowLines(ArtifactData artifact)
    {
        // Enchantments use their own Number as row index and the explanation uses 0 to 5, so rows
        // of an earlier artifact could stay visible without this.
        lines.HideAll();
        var enchantments = artifact.Lines;
        foreach (var line in enchantments)
            ArtifactLine.Show(lines.Show(line.Number), line.Text, line.HasStar);
        if (enchantments.Count > 0)
            return;
        var texts = HotFixMode.Localization;
        for (int i = 0; i < Qualities.Length; i++)
        {
            // The name key ends in the quality number, the meaning key in the position plus one.
            // They differ because quality 1 is not in the table: the first entry reads
            // text_call_10030 with collect_txt_call_1, the second text_call_10032 with
            // collect_txt_call_2.
            string quality = texts.Get("text_call_1003" + Qualities[i].Quality.ToString(CultureInfo.InvariantCulture));
            string meaning = texts.Get("collect_txt_call_" + (i + 1).ToString(CultureInfo.InvariantCulture));
            ArtifactLine.Show(lines.Show(i), $"<color={Qualities[i].Color}>{quality}</color>: {meaning}", hasStar: false);
        }
        // The closing note takes row 5, after the five qualities. Its key is fixed, so a sixth
        // quality would make the loop read collect_txt_call_6 as well.
        ArtifactLine.Show(lines.Show(Qualities.Length), $"({texts.Get("collect_txt_call_6")})", hasStar: false);
    }

    private void ShowSuit(ArtifactSuitConfig row, int marked)
    {
        pieces.HideAll();
        effects.HideAll();
        // The frame stays hidden unless a kind in the row equals marked; otherwise it would remain
        // on the piece of an earlier call.
        EXTool.TrySetActive(EXTool.GetReferceKey(suitselect, "select"), false);
        int lit = CountEffects(row);
        for (int i = 0; i < row.Pieces.Length; i++)
        {
            var place = pieces.Show(i);
            ShowPiece(place, FindPiece(row.Pieces[i]));
            if (row.Pieces[i] == marked)
                Mark(place);
            // Bonuses light up from the front: with 2 lit of 4, rows 0 and 1 are lit. The same
            // index reads propertys, values and descriptions, so each needs an entry for every
            // piece.
            ShowEffect(effects.Show(i), row, i, i < lit);
        }
    }

    private void ShowPiece(SceneObject place, ArtifactData? piece)
    {
        var have = EXTool.GetReferceKey(place, "have");
        EXTool.TrySetActive(have, piece is not null);
        EXTool.TrySetActive(EXTool.GetReferceKey(place, "no"), piece is null);
        // The handler is set for a missing piece too and then does nothing. The frame moves only
        // when the subclass returns true, and nothing here redraws the rows or bonuses after a
        // touch.
        OnClick(place, () =>
        {
            if (piece is not null && OnClickSuitItem(piece))
                Mark(place);
        });
        if (piece is null)
            return;
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(have, "icon"), piece.icon).Forget();
        EXTool.SetQualityBG(piece.EquipID, EXTool.GetReferceKey<Image>(have, "frame"));
        EXTool.TrySetActive(EXTool.GetReferceKey(have, "mask"), IsDark(piece));
    }

    private void Mark(SceneObject place)
    {
        // One frame serves the whole suit, so marking a piece takes the mark from the previous
        // one. The offset is set after the new parent and the reset, so that it is the value that
        // remains.
        var select = EXTool.GetReferceKey(suitselect, "select")!;
        select.SetParent(place);
        select.Transform.ResetLocal();
        select.Transform.AnchoredPosition = MarkPlace;
        select.SetActive(true);
    }

    private static void ShowEffect(SceneObject line, ArtifactSuitConfig row, int index, bool isLit)
    {
        string value = "+" + EXTool.GetTypeExplainValueStr(row.propertys[index], row.values[index]);
        string effect = EXTool.Format(row.descriptions[index], isLit ? $"<color=#38D272>{value}</color>" : value);
        // The index starts at 0 but players count from 1, so the second of four bonuses passes 2,
        // 2, 4 and the effect. The value inside the effect is coloured only when lit.
        line.GetComponent<Text>()!.Value = EXTool.Format(isLit ? "Artifact_Desc23" : "Artifact_Desc24", index + 1, index + 1, row.Pieces.Length, effect);
    }
}
