namespace Wemble.Shop;

/// <summary>
/// Decides when a gateway has failed too often, so that the next one takes over. Each failed payment costs one point of health, until none
/// is left. After a fatal error the next gateway takes over at once.
/// </summary>
public sealed class HealthBasedSwitchBehavior(int maxHealth)
{
    int lostHealth;

    public void Reset() => lostHealth = 0;

    /// <summary>Called after each failure.</summary>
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
        Reset();  // this gateway has full health again when its next turn comes
        return true;
    }

    static void Note(string line) => Run.Current.Note($"[PaymentSwitch] {line}");
}
