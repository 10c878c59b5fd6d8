using System.Globalization;

namespace Wemble.Shop;

/// <summary>Prices as the Persian stores write them: "۵۰,۰۰۰ تومان".</summary>
static class StorePrice
{
    public const string Toman = "تومان", Rial = "ریال";

    /// <summary>A product whose price can't be read is left out: it is then shown with the game's own.</summary>
    public static QueryResult Read(IEnumerable<StoreProduct> products, string unit) => new([..
        from product in products
        let price = Number(product.price, unit)
        where price != null
        select new ProductInfo(product.sku, price.Value * (unit == Toman ? PurchaseUtil.RialInToman : 1), "IRR", Rial, product.title, product.title)]);

    static double? Number(string text, string unit)
    {
        if (text.Contains("صفر", StringComparison.Ordinal)) return 0;
        string digits = string.Concat(PersianUtil.ArabicToEnglishNumber(text).Replace(unit, "", StringComparison.Ordinal).Where(sign => sign is not (',' or ' ')));
        return double.TryParse(digits, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double number) ? number : null;
    }
}
