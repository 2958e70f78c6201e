using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What a ranking pays, as every list of it shows that.</summary>
public static class RankingWidgets
{
    private const int Everybody = 9999999;

    /// <summary>The places that a row pays, in words.</summary>
    /// <param name="one">The texts for a single place, for several ones and for a share of all.</param>
    public static string GetPlaces(RankingConfig pay, string one = "Magic_Vally_48", string several = "Magic_Vally_49", string share = "Magic_Vally_50") => pay.number_max switch
    {
        1 => EXTool.Format(one, 1),
        _ when pay.number_min == pay.number_max => EXTool.Format(one, pay.number_max),
        Everybody => EXTool.Format(share, EXTool.ToPercent(pay.percent_max / 10000f)),
        _ => EXTool.Format(several, pay.number_min, pay.number_max),
    };

    /// <summary>Up to three things, in the widgets "ItemIcon1" to "ItemIcon3", with their amounts in those of the other name.</summary>
    public static void ShowItems(SceneObject row, RankingConfig pay, string number)
    {
        ShowItem(row, "ItemIcon1", number + "1", pay.settlement_object_id1, pay.settlement_object_amount1.ToString(CultureInfo.InvariantCulture));
        ShowItem(row, "ItemIcon2", number + "2", pay.settlement_object_id2, EXTool.GetBigLongNumber(pay.settlement_object_amount2));
        ShowItem(row, "ItemIcon3", number + "3", pay.settlement_object_id3, EXTool.GetBigLongNumber(pay.settlement_object_amount3));
    }

    private static void ShowItem(SceneObject row, string icon, string number, int id, string amount)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(row, icon), id > 0);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, number), id > 0);
        EXTool.SetObjectOrSkeletonIcon(EXTool.GetReferceKey(row, icon), id);
        EXTool.SetText(row, number, amount);
    }
}
