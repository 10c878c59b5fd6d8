using System.Globalization;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>Prices as they stand on buttons: toman; in English the store's own currency, where it knows the product.</summary>
public static class PurchaseUtil
{
    internal const int RialInToman = 10;

    public static bool IsStoreReady => MainContainer.PurchaseHandler is { IsReady: true };

    public static bool HasProductInfo(string sku) => IsStoreReady && MainContainer.PurchaseHandler!.Known(sku) != null;

    /// <param name="toman">Shown when the store doesn't know the product.</param>
    public static (string Text, bool IsAvailable) GetPriceText(string sku, int toman)
    {
        if (!IsStoreReady) return (LocalizationTerms.General.Utils.Unavailable, false);
        var product = MainContainer.PurchaseHandler!.Known(sku);
        if (TranslationUtil.IsEnglish() && product != null) return (Format($"{Math.Round(product.Price, 2)} {product.IsoCurrencyCode}"), true);
        return (Format($"{InToman(product, toman):n0} {LocalizationTerms.General.Utils.Currency}"), true);
    }

    /// <summary>A price with its currency, without separators.</summary>
    /// <param name="toman">Shown where the store doesn't know the product.</param>
    public static string GetPriceAndCurrency(int toman, string sku)
    {
        var product = MainContainer.PurchaseHandler?.Known(sku);
        if (TranslationUtil.IsEnglish() && product != null) return Format($"{product.Price} {product.IsoCurrencyCode}");
        return PersianUtil.ToLocalizeNumbers(Format($"{InToman(product, toman)} ")) + LocalizationTerms.General.Utils.Currency;
    }

    static double InToman(ProductInfo? product, int otherwise) => product != null ? product.Price / RialInToman : otherwise;

    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
