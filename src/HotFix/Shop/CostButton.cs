using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// Writes prices on buttons of the template "UI/Common/CostButton". Green can be paid. Grey is too dear yet, but may still be pressed and
/// leads to the ways to earn. Violet is money.
/// </summary>
internal static class CostButton
{
    private const float Margins = 32;
    private static readonly Color Missing = Color.Parse("#FFB0A0");
    private static readonly Color Enough = Color.Parse("#FFF6E0");

    /// <summary>A price in something that the player has or hasn't enough of.</summary>
    public static void Show(SceneObject? button, int currency, double price) => Show(button, currency, price, EXTool.GetBigLongNumber(price));

    /// <summary>The same with every digit, where there are only a few.</summary>
    public static void ShowExact(SceneObject? button, int currency, int price) => Show(button, currency, price, price.ToString(CultureInfo.InvariantCulture));

    /// <summary>The same with a text of its own, such as "12/10".</summary>
    public static void Show(SceneObject? button, int currency, double price, string text)
    {
        bool isEnough = HotFixMode.GameModel.GetModel<PlayerModel>().GetCoinNumber(currency) >= price;
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(button, "coin"), currency);
        Write(button, isEnough ? ShopModel.GetCurrencyBtnBg(currency) : "btn_grey", hasCoin: true, text, isEnough ? Enough : Missing);
    }

    /// <summary>A price in money.</summary>
    public static void ShowMoney(SceneObject? button, float price) =>
        Write(button, "btn_violet", hasCoin: false, EXTool.Format("Mall_10", price.ToString(CultureInfo.InvariantCulture)), Enough);

    /// <summary>No price, but a word.</summary>
    public static void ShowWord(SceneObject? button, string textKey) =>
        Write(button, "btn_green", hasCoin: false, HotFixMode.Localization.Get(textKey), Enough);

    private static void Write(SceneObject? button, string sprite, bool hasCoin, string text, Color color)
    {
        if (button?.GetComponent<Image>() is not { } back || EXTool.GetReferceKey<Text>(button, "num") is not { } num)
            return;
        back.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, sprite) ?? back.Sprite;
        var coin = EXTool.GetReferceKey(button, "coin");
        EXTool.TrySetActive(coin, hasCoin);
        (num.Value, num.Color) = (text, color);
        float room = button.Transform.Width - Margins - (hasCoin ? coin?.Transform.Width ?? 0 : 0);
        // What a text wants is told for the room that it has.
        num.Transform.SetSize(room, num.Transform.Height);
        num.Transform.SetSize(Math.Min(num.PreferredWidth + 4, room), num.Transform.Height);
    }
}
