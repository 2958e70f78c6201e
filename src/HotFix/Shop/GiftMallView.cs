namespace HotFix.Kestrav;

/// <summary>The gift packs, four pages of them. The mall keeps their tab closed for now.</summary>
public sealed class GiftMallView() : MallTabView("RestrictionGiftBtn", "DiamondGiftBtn", "ConvenienceGiftBtn", "MonthCardBtn")
{
    protected override SubUIView CreatePage(int index) => index switch
    {
        0 => new GiftMallRestView(),
        1 => new GiftMallDiamView(),
        2 => new GiftMallConvView(),
        _ => new GiftMalMonthView(),
    };
}
