using Wemble.Foundation;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>The subscription card: content/data/SubscriptionCard/.</summary>
public sealed class SubscriptionConfig
{
    /// <summary>More hearts at most, while the card runs.</summary>
    public required int DailyMaxHeartAdd { get; set; }
}
