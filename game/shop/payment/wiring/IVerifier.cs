namespace Wemble.Shop;

/// <summary>The part of a gateway that checks whether a payment is real.</summary>
public interface IVerifier
{
    /// <param name="serializedPayload">The text from <see cref="IPurchaseHandler.VerificationPayloadFor"/>.</param>
    /// <returns>
    /// <see cref="PaymentStatus.Paid"/> if the payment is real and not consumed yet. <see cref="PaymentStatus.Invalid"/> if it isn't real,
    /// or was refunded.
    /// </returns>
    Task<PaymentStatus> Verify(string serializedPayload);
}
