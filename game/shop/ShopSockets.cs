using static Wemble.Foundation.FeaturesType;

namespace Wemble.Shop;

/// <summary>The callbacks with which features add their cards and products to the shop.</summary>
public sealed class ShopSockets
{
    /// <summary>Makes a feature's card for the shop. Null if the feature has none now.</summary>
    public Socket<Func<Component?>> Cards { get; } = new(Subscription, SeasonPass, MiniSeasonPass);

    /// <summary>Makes a small card that stands after the third coin pack, on the shop's page with all items.</summary>
    public Socket<Func<Component?>> CoinCards { get; } = new();

    /// <summary>
    /// Answers whether a feature has a card for <see cref="CoinCards"/>. If so, the button that leads to that page shows a badge.
    /// </summary>
    public Socket<Func<bool>> HasCoinCard { get; } = new();

    /// <summary>Makes a card that stands beside the hearts dialog. Only the first feature that has one gets the place.</summary>
    public Socket<Func<Component?>> HeartCards { get; } = new();

    /// <summary>Called when the shop opens.</summary>
    public Socket<Action> Opened { get; } = new();

    public Socket<IFeatureDisabler> Disablers { get; } = new();

    public Socket<Seller> Sellers { get; } = new();
}

/// <summary>A feature that sells something for money.</summary>
/// <param name="Kind">Stored with each order, to find its seller again.</param>
/// <param name="Settle">
/// Called when an order is settled. It must work with the stored order alone, because the dialog or scene that sold the goods may be gone.
/// </param>
public sealed record Seller(string Kind, Action<Sale> Settle);
