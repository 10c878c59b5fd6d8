namespace Wemble.Shop;

/// <summary>An entry of the one list that the builder gathers from all sellers' Sells.json.</summary>
/// <param name="name">A term, or words as they stand; <c>{0}</c> is the count.</param>
sealed record Product(string sku, string name, int price, string picture, int count = 0)
{
    public string Title => Words(name).Replace("{0}", Ui.Kit.Digits(count), StringComparison.Ordinal);
    public string Icon => PictureOrCoin(picture);

    public static Product Of(string sku) =>
        Run.Current.Get<Assets>().Load<Product[]>("data/Products")!.FirstOrDefault(product => product.sku == sku) ?? new(sku, sku, 0, "");

    /// <summary>A name that is no term, as a server may send it, stands as it is.</summary>
    public static string Words(string name) => Online.ServerWords.TermOrWords(name);

    public static string PictureOrCoin(string picture) => Run.Current.Get<Pictures>().Has(picture) ? picture : "coin";
}
