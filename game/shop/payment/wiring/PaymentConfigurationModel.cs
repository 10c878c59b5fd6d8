namespace Wemble.Shop;

/// <summary>One gateway, wired from its parts. Each may be absent.</summary>
public sealed record PaymentConfigurationModel(PaymentMethods Method)
{
    public IInitializer? PaymentInitializer { get; init; }
    public IQueryHandler? PaymentQueryHandler { get; init; }
    public IPurchaseHandler? PaymentPurchaseHandler { get; init; }
    public IVerifier? Verifier { get; init; }

    /// <summary>Null: after any failure the next gateway takes over.</summary>
    public HealthBasedSwitchBehavior? SwitchBehavior { get; init; }

    /// <summary>Products to ask for as soon as it is ready; null: none.</summary>
    public IReadOnlyList<string>? QueryAfterInitialization { get; init; }

    /// <summary>The smaller is preferred.</summary>
    public uint Priority { get; init; } = 1;

    internal bool IsInitialized => PaymentInitializer?.IsInitialized() == true;
    internal IEnumerable<IGatewayPart> Parts => new IGatewayPart?[] { PaymentInitializer, PaymentQueryHandler, PaymentPurchaseHandler }.OfType<IGatewayPart>();

    internal Task<OrderState> Verify(Order order) => Verifier?.Verify(PaymentPurchaseHandler!.ProofOf(order)) ?? Task.FromResult(OrderState.Paid);
}
