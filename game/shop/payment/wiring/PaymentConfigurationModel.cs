namespace Wemble.Shop;

/// <summary>A payment gateway, put together from its parts. Any part may be missing.</summary>
public sealed record PaymentConfigurationModel(PaymentMethods Method)
{
    public IInitializer? PaymentInitializer { get; init; }
    public IQueryHandler? PaymentQueryHandler { get; init; }
    public IPurchaseHandler? PaymentPurchaseHandler { get; init; }
    public IVerifier? Verifier { get; init; }

    /// <summary>
    /// Decides after a failure whether the next gateway takes over. If it is null, the next one takes over after any failure.
    /// </summary>
    public HealthBasedSwitchBehavior? SwitchBehavior { get; init; }

    /// <summary>The products whose names and prices the store is asked for as soon as the gateway is ready. Null for none.</summary>
    public IReadOnlyList<string>? QueryAfterInitialization { get; init; }

    /// <summary>The gateway with the smallest number is used first.</summary>
    public uint Priority { get; init; } = 1;

    internal bool IsInitialized => PaymentInitializer?.IsInitialized() == true;
    internal IEnumerable<IGatewayPart> Parts =>
        new IGatewayPart?[] { PaymentInitializer, PaymentQueryHandler, PaymentPurchaseHandler }.OfType<IGatewayPart>();

    /// <summary>Checks whether a payment is real. Without a verifier, every payment counts as real.</summary>
    internal Task<PaymentStatus> Verify(Order order)
    {
        if (Verifier == null) return Task.FromResult(PaymentStatus.Paid);
        return Verifier.Verify(PaymentPurchaseHandler!.VerificationPayloadFor(order));
    }
}
