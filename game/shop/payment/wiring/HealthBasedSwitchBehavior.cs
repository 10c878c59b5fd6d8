namespace Wemble.Shop;

/// <summary>A gateway may fail that many purchases. Its health is full again when its turn comes back.</summary>
public sealed class HealthBasedSwitchBehavior(int maxHealth)
{
    int lost;

    public void Reset() => lost = 0;

    /// <returns>Whether the next gateway takes over.</returns>
    public bool DetermineNextSwitchResult(PaymentProcessError error)
    {
        switch (error)
        {
            case PaymentProcessError.DoesNotSupportPurchasing or PaymentProcessError.QueryFailed:
                Note("Fatal error, going next...");
                return true;
            case PaymentProcessError.PurchaseFailed:
                Note("Purchase failed, health decreased.");
                lost++;
                break;
            case PaymentProcessError.UserCancelled:
                Note("Purchase cancelled, health will not be decreased.");
                break;
        }
        Note($"Current health is: {maxHealth - lost}");
        if (lost < maxHealth) return false;
        Reset();
        return true;
    }

    static void Note(string line) => Run.Current.Note($"[PaymentSwitch] {line}");
}
