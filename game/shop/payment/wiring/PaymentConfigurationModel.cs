namespace Wemble.Shop;

/// <summary>One gateway, wired from its parts. Each may be absent.</summary>
public sealed record PaymentConfigurationModel(PaymentMethods Method)
{
    public IInitializer? PaymentInitializer { get; init; }
    public IQueryHandler? PaymentQueryHandler { get; init; }
    public IPurchaseHandler? PaymentPurchaseHandler { get; init; }
    public IPostQueryBehavior? PostQueryBehavior { get; init; }
    public IVerifier? Verifier { get; init; }
    public IPostVerificationBehavior PostVerificationBehavior { get; init; } = new DefaultPostVerificationBehavior();
    public ISwitchBehavior? SwitchBehavior { get; init; } = new AlwaysGoNextSwitchBehavior();

    /// <summary>Products to ask for as soon as it is ready; null: none.</summary>
    public IReadOnlyList<string>? QueryAfterInitialization { get; init; }

    /// <summary>The smaller is preferred.</summary>
    public uint Priority { get; init; } = 1;

    internal bool IsInitialized => PaymentInitializer?.IsInitialized() == true;
    internal IEnumerable<IGatewayPart> Parts => new IGatewayPart?[] { PaymentInitializer, PaymentQueryHandler, PaymentPurchaseHandler }.OfType<IGatewayPart>();

    internal async Task<bool> Accepts(PurchaseSuccessModel payment) => Verifier == null
        || PostVerificationBehavior.ProcessVerification(await Verifier.Verify(payment.SerializedJsonForVerification)) == PostVerificationStatus.ContinuePurchase;
}
