namespace Wemble.Shop;

/// <summary>What <see cref="HillapayPaymentVerifier"/> needs to check a payment.</summary>
sealed record HillapayVerificationModel(long OrderId, string TransitionToken, string ProductId);

/// <summary>Asks the game maker's payment service whether a payment through Hillapay is real.</summary>
/// <param name="baseURL">The service's address, together with the first part of the query.</param>
sealed class HillapayPaymentVerifier(string baseURL) : IVerifier
{
    public Task<PaymentStatus> Verify(string serializedPayload)
    {
        var (orderId, transaction, product) = StoredJson.Read<HillapayVerificationModel>(serializedPayload)!;
        string query = $"&orderId={orderId}&transactionId={Uri.EscapeDataString(transaction)}&skuName={Uri.EscapeDataString(product)}";
        return new VerificationRequestHandler(baseURL, query).CheckForVerification();
    }
}
