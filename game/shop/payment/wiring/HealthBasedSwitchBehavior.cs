namespace Wemble.Shop;

/// <summary>
/// Decides when a gateway has failed too often, so that the next one takes over. Each failed payment costs one point of health. Cancelled
/// payments cost none, and neither do payments that can't be verified or consumed. When no health is left, the next gateway takes over, and
/// this one has full health again for its next turn. After a fatal error the next one takes over at once, and the health doesn't change.
/// </summary>
public sealed class HealthBasedSwitchBehavior(int maxHealth)
{
    int lostHealth;

    public void Reset() => lostHealth = 0;

    /// <summary>Called after each failure. A failed payment costs one point of health.</summary>
    /// <returns>Whether the next gateway must take over.</returns>
    public bool DetermineNextSwitchResult(PaymentProcessError error)
    {
        switch (error)
        {
            case PaymentProcessError.DoesNotSupportPurchasing or PaymentProcessError.QueryFailed:
                Note("Fatal error, going next...");
                return true;
            case PaymentProcessError.PurchaseFailed:
                Note("Purchase failed, health decreased.");
                lostHealth++;
                break;
            case PaymentProcessError.UserCancelled:
                Note("Purchase cancelled, health will not be decreased.");
                break;
        }
        Note($"Current health is: {maxHealth - lostHealth}");
        if (lostHealth < maxHealth) return false;
        Reset();
        return true;
    }

    static void Note(string line) => Run.Current.Note($"[PaymentSwitch] {line}");
}
