using System.Globalization;

namespace Wemble.Shop;

/// <summary>Reads prices as Persian stores write them, for example "۵۰,۰۰۰ تومان".</summary>
static class StorePrice
{
    public const string Toman = "تومان", Rial = "ریال";

    /// <summary>Products whose price can't be read are left out. The game then shows its own price for them.</summary>
    /// <param name="unit"><see cref="Toman"/> or <see cref="Rial"/>.</param>
    public static QueryResult Read(IEnumerable<StoreProduct> products, string unit)
    {
        int rialPerUnit = unit == Toman ? PurchaseUtil.RialInToman : 1;
        var infos = new List<ProductInfo>();
        foreach (var product in products)
        {
            double? price = ReadNumber(product.price, unit);
            if (price == null) continue;
            double priceInRial = price.Value * rialPerUnit;
            infos.Add(new(product.sku, priceInRial, IsoCurrencyCode: "IRR", IsoCurrencyString: Rial, product.title, product.description));
        }
        return new(infos);
    }

    static double? ReadNumber(string text, string unit)
    {
        bool isZero = text.Contains("صفر", StringComparison.Ordinal);
        if (isZero) return 0;
        string withoutUnit = PersianUtil.ArabicToEnglishNumber(text).Replace(unit, "", StringComparison.Ordinal);
        string digits = string.Concat(withoutUnit.Where(character => character is not (',' or ' ')));
        return double.TryParse(digits, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double number) ? number : null;
    }
}
