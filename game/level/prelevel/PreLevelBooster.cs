using System.Collections.Immutable;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>A booster that can be taken into a level: where it is kept, when it opens, what a pack costs.</summary>
/// <param name="Key">As reports and stored names call it.</param>
sealed record PreLevelBooster(ItemType Item, RewardType Reward, string Key, int UnlockLevel, string Picture)
{
    public static readonly ImmutableArray<PreLevelBooster> All =
    [
        new(ItemType.Rocket, RewardType.Rocket, "rocket", 7, "rocket"),
        new(ItemType.Bomb, RewardType.Bomb, "bomb", 15, "bomb"),
        new(ItemType.DiscoBall, RewardType.Pinwheel, "pinwheel", 20, "pinwheel-neutral"),
    ];

    static MetaInventory Inventory => MainContainer.MetaInventory;
    static GameEconomyConfig Prices => MainContainer.GameEconomyConfig;

    public int Stock => Item switch { ItemType.Rocket => Inventory.Rocket, ItemType.Bomb => Inventory.Bomb, _ => Inventory.Disco };

    public bool IsEndless => Item switch
    {
        ItemType.Rocket => Inventory.RocketInfinitActive,
        ItemType.Bomb => Inventory.BombInfinitActive,
        _ => Inventory.PinwheelInfinitActive,
    };

    public DateTimeOffset EndlessUntil => Item switch
    {
        ItemType.Rocket => Inventory.RocketInfinitStartTime.AddMinutes(Inventory.RocketInfinitDuration),
        ItemType.Bomb => Inventory.BombInfinitStartTime.AddMinutes(Inventory.BombInfinitDuration),
        _ => Inventory.PinwheelInfinitStartTime.AddMinutes(Inventory.PinwheelInfinitDuration),
    };

    public (int Count, int Coins) Pack => Item switch
    {
        ItemType.Rocket => (Prices.PowerupRocketCount, Prices.PowerupRocketCoin),
        ItemType.Bomb => (Prices.PowerupBombCount, Prices.PowerupBombCoin),
        _ => (Prices.PowerupPinwheelCount, Prices.PowerupPinwheelCoin),
    };

    public string Name => Item switch
    {
        ItemType.Rocket => LocalizationTerms.General.Utils.Rocket,
        ItemType.Bomb => LocalizationTerms.General.Utils.Bomb,
        _ => LocalizationTerms.General.Utils.Pinwheel,
    };

    /// <summary>Why its slot is still closed.</summary>
    public string Tip => Item switch
    {
        ItemType.Rocket => LocalizationTerms.General.Popup.LevelStart.Booster.RocketTip,
        ItemType.Bomb => LocalizationTerms.General.Popup.LevelStart.Booster.BombTip,
        _ => LocalizationTerms.General.Popup.LevelStart.Booster.PinwheelTip,
    };
}
