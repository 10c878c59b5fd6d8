namespace Wemble.Shop;

/// <summary>
/// Why a purchase failed, for the code that started it. A cancelled purchase is <see cref="PurchaseFailed"/> too. If the player has paid
/// all the same, the goods arrive later.
/// </summary>
public enum PurchaseError { DontSupportPurchasing, InternetFailed, PurchaseFailed, VerificationFailed, ConsumeFailed }

/// <summary>What went wrong at a gateway. It decides whether the next gateway takes over.</summary>
public enum PaymentProcessError { DoesNotSupportPurchasing, PurchaseFailed, UserCancelled, VerificationFailed, ConsumeFailed, QueryFailed }
