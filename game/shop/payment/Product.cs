namespace Wemble.Shop;

/// <summary>
/// A product that the game sells for money. The build makes the list of all products from the Sells.json files in content.
/// </summary>
/// <param name="name">The key of a translated text, or the text itself. <c>{0}</c> stands for <paramref name="count"/>.</param>
sealed record Product(string sku, string name, int price, string picture, int count = 0)
{
    public string Title => Translate(name).Replace("{0}", Ui.Kit.Digits(count), StringComparison.Ordinal);
    public string Icon => PictureOrCoin(picture);

    /// <returns>A product without price and picture if the sku isn't in the list.</returns>
    public static Product Of(string sku) =>
        Run.Current.Get<Assets>().Load<Product[]>("data/Products")!.FirstOrDefault(product => product.sku == sku) ?? new(sku, sku, 0, "");

    /// <summary>Translates a name. A server may send a name that isn't the key of a text: it is shown as it is.</summary>
    public static string Translate(string name) => Online.ServerWords.TranslateIfTerm(name);

    public static string PictureOrCoin(string picture) => Run.Current.Get<Pictures>().Has(picture) ? picture : "coin";
}
