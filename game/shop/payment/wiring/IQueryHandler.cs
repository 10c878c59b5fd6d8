namespace Wemble.Shop;

public interface IQueryHandler : IGatewayPart
{
    Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds);
}

/// <param name="ProductInfos">Null: it failed, for that <paramref name="Reason"/>.</param>
public sealed record QueryResult(IReadOnlyList<ProductInfo>? ProductInfos, string Reason = "");
