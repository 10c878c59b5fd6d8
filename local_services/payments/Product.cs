namespace Wemble.LocalServices;

/// <summary>
/// A product of the game. When the content is built, the products of all features are collected in one list. Only these can be bought.
/// </summary>
/// <param name="name">The key of a text, or the text itself. <c>{0}</c> is replaced by the count.</param>
/// <param name="price">The price in toman.</param>
/// <param name="count">For example how many coins the player gets. 0 if the name has no number.</param>
sealed record Product(string sku, string name, int price, string picture, int count = 0)
{
    const int RialInToman = 10;

    public long Rial => (long)price * RialInToman;

    public static Product? Of(World world, string? sku) =>
        world.Content.Read<Product[]>("data/Products").FirstOrDefault(product => product.sku == sku);

    public string NameIn(World world, string language)
    {
        string text = world.Content.Read<Dictionary<string, string>>($"texts/{language}").GetValueOrDefault(name, name);
        string countText = language == "fa" ? InPersianDigits(count) : FormattableString.Invariant($"{count:n0}");
        return text.Replace("{0}", countText, StringComparison.Ordinal);
    }

    public static string InPersianDigits(long number) =>
        string.Concat(FormattableString.Invariant($"{number:n0}")
            .Select(letter => char.IsAsciiDigit(letter) ? (char)('۰' + letter - '0') : letter));
}
