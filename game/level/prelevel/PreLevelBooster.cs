using System.Collections.Immutable;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>One of the three boosters that the player can choose before a level.</summary>
/// <param name="Key">The booster's name in reports and saved keys.</param>
/// <param name="UnlockLevel">The first level in which the player can use this booster.</param>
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

    /// <summary>How many the player has.</summary>
    public int Stock => Item switch
    {
        ItemType.Rocket => Inventory.Rocket,
        ItemType.Bomb => Inventory.Bomb,
        _ => Inventory.Disco,
    };

    /// <summary>Whether the player can use this booster for free now, for a limited time.</summary>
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

    /// <summary>How many boosters the player can buy at once, and what they cost.</summary>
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

    /// <summary>Shown when the player taps the booster before its unlock level.</summary>
    public string Tip => Item switch
    {
        ItemType.Rocket => LocalizationTerms.General.Popup.LevelStart.Booster.RocketTip,
        ItemType.Bomb => LocalizationTerms.General.Popup.LevelStart.Booster.BombTip,
        _ => LocalizationTerms.General.Popup.LevelStart.Booster.PinwheelTip,
    };
}
