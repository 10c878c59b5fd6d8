namespace Wemble.Shop;

/// <summary>
/// The Hillapay SDK. It charges an amount in rial, and replies to its receiver with JSON texts. If the real SDK needs more, such as a
/// description, the class that implements this interface must add it. An "ipgModel" is the SDK's reply to a payment, and a "verifyModel" is
/// the SDK's reply to <see cref="Verify"/>.
/// </summary>
public interface IHillapaySdk : IStoreSdk
{
    void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId);

    /// <summary>Consumes a payment.</summary>
    void Verify(IHillapayReceiver receiver, string ipgModel);

    bool IsSuccessfulPayment(string ipgModel);
    bool IsSuccessfulVerify(string verifyModel);
}

/// <summary>Receives the SDK's replies. The SDK calls these methods by their names, so don't rename them.</summary>
public interface IHillapayReceiver
{
    void paymentResult(string ipgModel);
    void verifyResult(string verifyModel);
    void failedSDK(string errorModel);
}
