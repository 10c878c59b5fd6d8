namespace Wemble.Shop;

sealed record HillapayVerificationModel(long OrderId, string TransitionToken, string ProductId);

/// <param name="baseURL">Carries the beginning of the query.</param>
sealed class HillapayPaymentVerifier(string baseURL) : IVerifier
{
    public Task<OrderState> Verify(string serializedPayload)
    {
        var (orderId, transaction, product) = StoredJson.Read<HillapayVerificationModel>(serializedPayload)!;
        return new VerificationRequestHandler(baseURL, $"&orderId={orderId}&transactionId={Uri.EscapeDataString(transaction)}&skuName={Uri.EscapeDataString(product)}").CheckForVerification();
    }
}
