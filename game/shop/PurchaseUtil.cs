using System.Globalization;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>Prices as they stand on buttons: the store's own currency in English, toman in Persian.</summary>
public static class PurchaseUtil
{
    internal const int RialInToman = 10;

    public static bool HasProductInfo(string sku) => IsStoreReady() && MainContainer.PurchaseHandler!.GetProductInfo(sku) != null;

    /// <param name="toman">Shown in Persian when the store doesn't know the product.</param>
    public static (string Text, bool IsAvailable) GetPriceText(string sku, int toman)
    {
        if (!IsStoreReady()) return (LocalizationTerms.General.Utils.Unavailable, false);
        var product = MainContainer.PurchaseHandler!.GetProductInfo(sku);
        if (TranslationUtil.IsEnglish())
            return product == null ? (LocalizationTerms.General.Utils.Unavailable, false) : (Format($"{Math.Round(product.Price, 2)} {product.IsoCurrencyCode}"), true);
        double amount = product != null ? product.Price / RialInToman : toman;
        return (Format($"{amount:n0} {LocalizationTerms.General.Utils.Currency}"), true);
    }

    /// <summary>A price with its currency, in English the store's own.</summary>
    /// <param name="toman">Shown in Persian where the store doesn't know the product.</param>
    /// <returns>Null in English where the store doesn't know the product: the text stays as it is.</returns>
    public static string? GetPriceAndCurrency(int toman, string sku)
    {
        var product = MainContainer.PurchaseHandler?.GetProductInfo(sku);
        if (TranslationUtil.IsEnglish()) return product == null ? null : string.Create(CultureInfo.InvariantCulture, $"{product.Price} {product.IsoCurrencyCode}");
        double amount = product != null ? product.Price / RialInToman : toman;
        return PersianUtil.EnglishToArabicNumber(string.Create(CultureInfo.InvariantCulture, $"{amount} ")) + LocalizationTerms.General.Utils.Currency;
    }

    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    static bool IsStoreReady()
    {
        try { return MainContainer.PurchaseHandler is { IsInitialized: true }; }
        catch (Exception e)
        {
            Run.Current.Note($"Exception Occured at isInitialized:{e.Message}");
            return false;
        }
    }
}
