namespace Wemble.AdsAnalytics;

/// <summary>Values that reports contain, and that only higher rooms know.</summary>
public sealed class AnalyticsSockets
{
    /// <summary>Returns the id of the first unfinished task of the current story day. Null if all are finished.</summary>
    public Socket<Func<int?>> FirstOpenTaskId { get; } = new();

    /// <summary>Returns the store's own price of a product, by the product's id. Null if the store doesn't know the product.</summary>
    public Socket<Func<string, ProductPrice?>> StorePriceOf { get; } = new();
}

public sealed record ProductPrice(decimal Amount, string IsoCurrencyCode);
