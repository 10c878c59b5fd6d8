using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Makes a counter with the player's stars.</summary>
public static class StarViewController
{
    public static Counter Make() => Kit.Counter("star", () => MainContainer.MetaInventory.CurrentStar).Wide(190).Named("stars");
}

/// <summary>Makes a counter with the player's coins.</summary>
public static class CoinViewController
{
    public static Counter Make() => Kit.Counter("coin", () => MainContainer.MetaInventory.CurrentCoin).Named("coins");
}
