using Wemble.Online;

namespace Wemble.Shop;

sealed class MyketVerifier(string token, string baseURL) : IVerifier
{
    sealed record VerificationResponseBodyV2(int consumption_state);

    public async Task<OrderState> Verify(string serializedPayload)
    {
        var receipt = ReceiptModel.Read(serializedPayload);
        var request = new HttpRequest("", HttpMethod.Post,
            new { market_name = "MYKET", package_name = BuildInfo.GetDefault().packagename, transaction_id = receipt.PurchaseToken, sku = receipt.ProductId });
        request.Headers["Authorization"] = $"Token {token}";
        var reply = await new HttpRequestHandler(ServerAddresses.Of(baseURL).AbsoluteUri).SendRequestAsync<VerificationResponseBodyV2>(request);
        return reply.ParsedBody switch
        {
            null => OrderState.Unknown,
            { consumption_state: <= 0 } => OrderState.Paid,
            _ => OrderState.Consumed,
        };
    }
}
