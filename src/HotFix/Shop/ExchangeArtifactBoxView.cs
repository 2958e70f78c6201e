/*
 * Lets the player pick one of up to seven variants of a crate and a number, then sends the
 * exchange for that variant's row. The constructor binds the buttons; OnEnter collects the rows,
 * works out max and sets the starting number and choice. ChangeConversion and Select maintain num
 * and lastSelectIndex, which OnClickAffirmBtn reads. max has to be set before ChangeConversion
 * runs, because the number is limited by it.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// Asks for whom an artifact crate is to be, and how many. Parameter: the first row of the crate's group; the rows after it are the
/// same crate for each battle position.
/// </summary>
[UIView("Mall")]
public sealed class ExchangeArtifactBoxView : UIView
{
    /// <summary>For any position, and for each of the six.</summary>
    private const int Locations = 7;

    private readonly MallModel mallModel = HotFixMode.GameModel.GetModel<MallModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject[] layouts;

    private ExchangeOfficeConfig config = null!;
    private List<ExchangeOfficeConfig> list = [];
    /// <summary>
    /// No layout has the index -1, so the first Select(0) isn't mistaken for a repeated choice.
    /// </summary>
    private int lastSelectIndex = -1;
    private int num;
    private int max;

    public ExchangeArtifactBoxView(SceneObject sceneObject) : base(sceneObject)
    {
        layouts = [.. Enumerable.Range(0, Locations).Select(i => EXTool.GetReferceKey(Find("Layout"), i.ToString(CultureInfo.InvariantCulture))!)];
        for (int i = 0; i < Locations; i++)
        {
            // Each handler needs its own copy: the loop variable is shared by all the lambdas and
            // would be 7 for each of them afterwards.
            int location = i;
            OnClick(layouts[i], () => Select(location));
        }
        OnClick("AffirmBtn", OnClickAffirmBtn);
        OnClick("AddBtn", () => ChangeConversion(num + 1));
        OnClick("SubtractBtn", () => ChangeConversion(num - 1));
        OnClick("MaxBtn", () => ChangeConversion(max));
        OnClick("MinBtn", () => ChangeConversion(1));
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        config = (ExchangeOfficeConfig)parameters[0]!;
        // With a first ID of 5100 this takes 5100 to 5106. A row's place in the list must match
        // its layout's index, since Select stores the layout's index and the confirm button uses
        // it on the list.
        list = mallModel.exchangeOfficeConfigDic[config.type].FindAll(row => row.ID >= config.ID && row.ID < config.ID + Locations);
        for (int i = 0; i < Locations; i++)
            layouts[i].SetActive(i < list.Count);
        // The cast drops fractions: 250 coins at a price of 100 with MostTimes 10 give 2. A price
        // of zero or less gives 0 and avoids the division.
        max = config.cost_number > 0 ? (int)Math.Min(playerModel.GetCoinNumber(config.cost_type) / config.cost_number, config.MostTimes) : 0;
        SetText("Name", HotFixMode.Localization.Get(config.name));
        EXTool.SetObjectIconTexture(Find<Image>("crate"), config.icon).Forget();
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(Find("Item"), "coin"), config.cost_type);
        ChangeConversion(1);
        Select(0);
    }

    /// <summary>Chooses how many; never more than the player can pay, and none only when he can't pay one.</summary>
    private void ChangeConversion(int wanted)
    {
        // The upper limit is applied last so that it wins when max is 0: a wish for 1 then gives
        // 0. With a max of 5, a wish for 6 gives 5, so the buttons needn't check their range.
        num = Math.Min(Math.Max(1, wanted), max);
        SetText("ConversionNum", FormattableString.Invariant($"{num}/{max}"));
        // The product is formed as a double, so a high price times a high number can't overflow an
        // int.
        EXTool.SetText(Find("Item"), "num", FormattableString.Invariant($"{EXTool.GetBigLongNumber((double)config.cost_number * num)}/{config.cost_number}"));
        ButtonFace.Show(Find("AffirmBtn"), "green", num > 0);
    }

    private void Select(int location)
    {
        if (location == lastSelectIndex)
            return;
        lastSelectIndex = location;
        for (int i = 0; i < Locations; i++)
            EXTool.TrySetActive(EXTool.GetReferceKey(layouts[i], "select"), i == location);
        SetText("whom", location == 0 ? HotFixMode.Localization.Get("Exchange_Any") : EXTool.Format("Exchange_Position", location));
    }

    private void OnClickAffirmBtn()
    {
        if (num < 1)
        {
            EXTool.OpenGetWayView(config.cost_type, config.cost_number);
            return;
        }
        var row = list[lastSelectIndex];
        // The request counts draws, not crates: 3 chosen with an extracting_number of 10 send 30.
        // An extracting_number of 0 counts as 1.
        mallModel.SendExchangeOfficeBox(row.ID, num * Math.Max(1, row.extracting_number));
        OnClickClose(sceneObject);
    }
}
