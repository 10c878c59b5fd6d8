using Wemble.Online;

namespace Wemble.Shop;

/// <summary>Asks Myket's server whether a payment is real.</summary>
sealed class MyketVerifier(string token, string baseURL) : IVerifier
{
    sealed record VerificationResponseBodyV2(int consumption_state);

    public async Task<PaymentStatus> Verify(string serializedPayload)
    {
        var receipt = ReceiptModel.Read(serializedPayload);
        var body = new
        {
            market_name = "MYKET",
            package_name = BuildInfo.GetDefault().packagename,
            transaction_id = receipt.PurchaseToken,
            sku = receipt.ProductId,
        };
        var request = new HttpRequest("", HttpMethod.Post, body);
        request.Headers["Authorization"] = $"Token {token}";
        var server = new HttpRequestHandler(ServerAddresses.Of(baseURL).AbsoluteUri);
        var reply = await server.SendRequestAsync<VerificationResponseBodyV2>(request);
        return reply.ParsedBody switch
        {
            null => PaymentStatus.Unknown,
            { consumption_state: <= 0 } => PaymentStatus.Paid,  // not consumed yet
            _ => PaymentStatus.Consumed,
        };
    }
}
