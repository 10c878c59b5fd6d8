using static Wemble.Foundation.FeaturesType;

namespace Wemble.Shop;

/// <summary>Where features join the shop.</summary>
public sealed class ShopSockets
{
    /// <summary>Makes a card for the shop; null: not now.</summary>
    public Socket<Func<Component?>> Cards { get; } = new(Subscription, SeasonPass, MiniSeasonPass);

    /// <summary>Makes a small card that stands after the third pack of coins, on the page of all items.</summary>
    public Socket<Func<Component?>> CoinCards { get; } = new();

    /// <summary>Says that there is one: the way to that page then bears a mark.</summary>
    public Socket<Func<bool>> HasCoinCard { get; } = new();

    /// <summary>Makes a card that stands beside the dialog of the hearts; the first answer counts.</summary>
    public Socket<Func<Component?>> HeartCards { get; } = new();

    public Socket<Action> Opened { get; } = new();

    public Socket<IFeatureDisabler> Disablers { get; } = new();

    public Socket<Seller> Sellers { get; } = new();
}

/// <summary>A kind of order, and how a paid one is settled from its stored data alone, without scene or dialog.</summary>
public sealed record Seller(string Kind, Action<Sale> Settle);
