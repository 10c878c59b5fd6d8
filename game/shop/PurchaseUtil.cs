using System.Globalization;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>
/// Writes prices for the player. In Persian they are in toman. In English they are in the store's own currency, if the store has sent its
/// price for the product.
/// </summary>
public static class PurchaseUtil
{
    internal const int RialInToman = 10;

    public static bool IsStoreReady => MainContainer.PurchaseHandler is { IsReady: true };

    public static bool HasProductInfo(string sku) => IsStoreReady && MainContainer.PurchaseHandler!.FindProductInfo(sku) != null;

    /// <param name="toman">The game's own price. It is used if the store has sent none for the product.</param>
    public static (string Text, bool IsAvailable) GetPriceText(string sku, int toman)
    {
        if (!IsStoreReady) return (LocalizationTerms.General.Utils.Unavailable, false);
        var product = MainContainer.PurchaseHandler!.FindProductInfo(sku);
        if (TranslationUtil.IsEnglish() && product != null)
            return (Format($"{Math.Round(product.Price, 2)} {product.IsoCurrencyCode}"), true);
        return (Format($"{PriceInToman(product, toman):n0} {LocalizationTerms.General.Utils.Currency}"), true);
    }

    /// <summary>Like <see cref="GetPriceText"/>, but without thousands separators, and also while no store is ready.</summary>
    /// <param name="toman">The game's own price. It is used if the store has sent none for the product.</param>
    public static string GetPriceAndCurrency(int toman, string sku)
    {
        var product = MainContainer.PurchaseHandler?.FindProductInfo(sku);
        if (TranslationUtil.IsEnglish() && product != null) return Format($"{product.Price} {product.IsoCurrencyCode}");
        return PersianUtil.ToLocalizeNumbers(Format($"{PriceInToman(product, toman)} ")) + LocalizationTerms.General.Utils.Currency;
    }

    static double PriceInToman(ProductInfo? product, int ownPrice) => product != null ? product.Price / RialInToman : ownPrice;

    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
