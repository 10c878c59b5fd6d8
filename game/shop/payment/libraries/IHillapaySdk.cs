namespace Wemble.Shop;

/// <summary>
/// Charges the amount that the game names, in rial, and answers its receiver with texts. What else the SDK wants to know, such as a description,
/// its class fills in.
/// </summary>
public interface IHillapaySdk : IStoreSdk
{
    void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId);
    void Verify(IHillapayReceiver receiver, string ipgModel);
    bool IsSuccessfulPayment(string ipgModel);
    bool IsSuccessfulVerify(string verifyModel);
}

/// <summary>The SDK calls by these names.</summary>
public interface IHillapayReceiver
{
    void paymentResult(string ipgModel);
    void verifyResult(string verifyModel);
    void failedSDK(string errorModel);
}
