namespace Wemble.LocalServices;

/// <summary>An entry of the one list that the builder gathers from all sellers. Nothing else is sold.</summary>
/// <param name="name">A term, or words as they stand; <c>{0}</c> is the count.</param>
/// <param name="price">In toman.</param>
sealed record Product(string sku, string name, int price, string picture, int count = 0)
{
    const int RialInToman = 10;

    public long Rial => (long)price * RialInToman;

    public static Product? Of(World world, string? sku) => world.Content.Read<Product[]>("data/Products").FirstOrDefault(product => product.sku == sku);

    public string NameIn(World world, string language) => world.Content.Read<Dictionary<string, string>>($"texts/{language}").GetValueOrDefault(name, name)
        .Replace("{0}", language == "fa" ? InPersianDigits(count) : FormattableString.Invariant($"{count:n0}"), StringComparison.Ordinal);

    public static string InPersianDigits(long number) =>
        string.Concat(FormattableString.Invariant($"{number:n0}").Select(sign => char.IsAsciiDigit(sign) ? (char)('۰' + sign - '0') : sign));
}
