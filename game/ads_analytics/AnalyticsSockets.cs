namespace Wemble.AdsAnalytics;

public sealed class AnalyticsSockets
{
    /// <summary>The id of the first task of the story's day that is not finished.</summary>
    public Socket<Func<int?>> StateLevel { get; } = new();

    /// <summary>What the store itself asks for a product, by its id. No answer: it doesn't know the product.</summary>
    public Socket<Func<string, ProductPrice?>> PriceOf { get; } = new();
}

public sealed record ProductPrice(decimal Amount, string IsoCurrencyCode);
