namespace Wemble.Offers;

/// <summary>The subscription card: content/data/SubscriptionCard/.</summary>
public sealed class SubscriptionConfig
{
    /// <summary>More hearts at most, while the card runs.</summary>
    public required int DailyMaxHeartAdd { get; set; }
}
