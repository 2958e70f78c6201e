/*
 * Sells a fund and then pays it out, both on one page, with the record's IsActive flag deciding
 * which of the two is on show. While the flag is off, Show hands the fund to SetActivate, which
 * works out whether the player qualifies and what the button does; once it is on, the list
 * stretches over that place. Sort and UpdateActItem follow the same flag, so rows can't be claimed
 * from before the purchase. HandleEventNotify asks for the data again when no row is left to
 * claim.
 */
namespace HotFix.Kestrav;

/// <summary>The page of a fund that is bought once and then pays at every step. Until then it shows its price, and who may buy it.</summary>
internal sealed class ActChargeFund : CommonActViewBase
{
    /// <summary>
    /// The first two also say what the steps count (get_type); all three can say who may buy
    /// (open_type).
    /// </summary>
    private const int Level = 1, Stage = 2, Vip = 3;

    private readonly SceneObject activate;
    private readonly SceneObject list;
    private readonly System.Numerics.Vector2 listTop;

    public ActChargeFund(SceneObject page, ActivityData activity) : base(page, activity)
    {
        activate = Find("activate")!;
        list = Find("Scroll View")!;
        // Show overwrites this edge, so the first value is kept to put the list back below an
        // offer.
        listTop = list.Transform.OffsetMax;
    }

    private static int BestStage => HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel;

    /// <summary>When the last step is paid, the server may have a new fund.</summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        // The model marks the row as claimed before it raises ActOpt, so the last claim is already
        // counted here.
        if (ViewNews.ActChargeFund.TryRead(arg, out var news) && news == ActHandleType.ActOpt
            && mActivitiesModel.FindRecord(Kind, actData.subid) is { } record && record.Rows.TrueForAll(static row => row.IsClaimed))
            mActivitiesModel.SendActData(actData.activityid, actData.subid);
    }

    /// <summary>As long as nobody can claim anything, the steps stand in their own order.</summary>
    protected override List<ActivityRow> Sort(ActivityRecord record) => record.IsActive ? base.Sort(record) : record.Rows;

    protected override string GetProgressDesc(ActivityRecord record) => record.Fund?.get_type switch
    {
        Level => EXTool.Format("Activities_Progress7_1", mPlayerModel.playerLevel),
        Stage => EXTool.Format("Activities_Progress7_2", BestStage),
        _ => "",
    };

    /// <summary>Shows the offer above the list. Once the fund is bought, the list takes its room.</summary>
    protected override void Show(ActivityRecord record)
    {
        var offer = record.IsActive ? null : record.Fund;
        activate.SetActive(offer is not null);
        // Without an offer the list's upper edge rises to that of the hidden panel.
        list.Transform.OffsetMax = listTop with { Y = offer is null ? activate.Transform.OffsetMax.Y : listTop.Y };
        list.GetComponent<UICircularScrollView>()!.UpdateSize();
        if (offer is not null)
            SetActivate(offer);
    }

    protected override void UpdateActItem(SceneObject item, ActivityRecord record, ActivityRow row)
    {
        base.UpdateActItem(item, record, row);
        var go = EXTool.GetReferceKey(item, "go");
        ButtonFace.Show(go, "blue", record.IsActive);
        if (record.IsActive || row.IsClaimed)
            return;
        // An unclaimed step before the purchase trades its claim button for one that just
        // explains.
        EXTool.TrySetActive(EXTool.GetReferceKey(item, "get"), false);
        EXTool.TrySetActive(go, true);
        OnClick(go, static () => EXTool.TextTips("Activities_Desc9"));
    }

    private void SetActivate(ChargeFundReward offer)
    {
        // An unknown open_type compares with -1, so a requirement of 0 or more is never met.
        bool activateCanBuy = offer.open_value <= offer.open_type switch
        {
            Level => mPlayerModel.playerLevel,
            Stage => BestStage,
            Vip => mPlayerModel.vipLevel,
            _ => -1,
        };
        // Types 1, 2 and 3 give the texts Activities_Desc4, 5 and 6.
        string condition = EXTool.Format(FormattableString.Invariant($"Activities_Desc{offer.open_type + 3}"), offer.open_value);
        EXTool.SetText(activate, "desc", activateCanBuy ? HotFixMode.Localization.Get("Activities_FundOpens") : $"{condition} {HotFixMode.Localization.Get("Activities_Desc3")}");
        var mall = HotFixMode.GameModel.GetModel<MallModel>();
        // Without a known product there is no price to show; the condition above is already
        // written by then.
        if (!mall.paymentDic.TryGetValue((int)offer.product_id, out var product))
            return;
        var button = EXTool.GetReferceKey(activate, "btn");
        EXTool.SetText(button, "text", EXTool.Format("Activities_Desc7", product.rmb));
        ButtonFace.Show(button, "violet", activateCanBuy);
        // The click keeps the result from when the offer was drawn; a level gained later counts
        // once SetActivate runs again.
        OnClick(button, () =>
        {
            if (activateCanBuy)
                mall.SendCreatePayment((int)offer.id, (int)offer.product_id, actData.name, actData.describe1);
            else
                EXTool.TextTips("Activities_Desc8");
        });
    }
}
