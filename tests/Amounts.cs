using Wemble.Inventory;
using Wemble.Shop;

namespace Wemble.Tests;

/// <summary>
/// Prices and gifts may change at any time, and no test should fail because of that. So tests read amounts from the configuration, or
/// use the fixed ones below.
/// </summary>
static class Amounts
{
    /// <summary>The coins that a player starts with, and the prices in coins. The base classes of the tests set it for each run.</summary>
    public static GameEconomyConfig Economy => new()
    {
        DefaultCoin = 2000, RefillCoin = 900, MaxHeart = 5, TimeToRefill = 30,
        MoveAddedInLose = 5, BaseCoinInLose = 900, CoinAddedInEachRound = 500,
        BoosterTrowelCount = 3, BoosterTrowelBuyCoin = 3800, BoosterRakeCount = 3, BoosterRakeBuyCoin = 1900, BoosterWaterPipeCount = 3,
        BoosterWaterPipeBuyCoin = 3800,
        PowerupRocketCount = 3, PowerupRocketCoin = 1300, PowerupBombCount = 3, PowerupBombCoin = 1300, PowerupPinwheelCount = 3,
        PowerupPinwheelCoin = 1900,
    };

    /// <summary>A product of the shop.</summary>
    public static ShopItemModel_V2 Product(string sku) => Catalogue.BuiltInProducts().Single(product => product.MarketSku == sku);

    public static int Coins(this IEnumerable<RewardItem> goods) => goods.AmountOf(RewardType.Coin);
    public static int AmountOf(this IEnumerable<RewardItem> goods, RewardType type) =>
        goods.Where(item => item.Type == type).Sum(item => item.Value);
}
