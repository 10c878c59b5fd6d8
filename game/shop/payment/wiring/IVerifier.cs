namespace Wemble.Shop;

public interface IVerifier
{
    /// <returns><see cref="OrderState.Paid"/>: it is real, and not consumed yet. <see cref="OrderState.Closed"/>: it is worth nothing, or was given back.</returns>
    Task<OrderState> Verify(string serializedPayload);
}
