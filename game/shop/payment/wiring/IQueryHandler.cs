namespace Wemble.Shop;

/// <summary>The part of a gateway that asks the store for the names and prices of products.</summary>
public interface IQueryHandler : IGatewayPart
{
    Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds);
}

/// <param name="ProductInfos">Null if the store didn't answer or refused.</param>
/// <param name="Reason">Why it failed, for the log.</param>
public sealed record QueryResult(IReadOnlyList<ProductInfo>? ProductInfos, string Reason = "");
