namespace Wemble.Shop;

/// <summary>What the caller hears. A cancel is <see cref="PurchaseFailed"/> too. What was paid for all the same arrives later.</summary>
public enum PurchaseError { DontSupportPurchasing, InternetFailed, PurchaseFailed, VerificationFailed, ConsumeFailed }

/// <summary>What a gateway says, and what its switch behaviour goes by.</summary>
public enum PaymentProcessError { DoesNotSupportPurchasing, PurchaseFailed, UserCancelled, VerificationFailed, ConsumeFailed, QueryFailed }
