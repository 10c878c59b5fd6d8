namespace Wemble.Inventory;

/// <summary>What things cost and how much the player starts with: content/data/GameEconomyConfig.json.</summary>
public sealed class GameEconomyConfig : IChecked
{
    public string? FindFault() => MaxHeart < 1 ? "without a heart in \"MaxHeart\" nobody can play" : null;

    /// <summary>Coins of a new player.</summary>
    public required int DefaultCoin { get; set; }

    /// <summary>Price of refilling the hearts.</summary>
    public required int RefillCoin { get; set; }
    public required int MaxHeart { get; set; }

    /// <summary>Minutes until one heart is back.</summary>
    public required int TimeToRefill { get; set; }

    /// <summary>How many moves the player gets for continuing a lost level.</summary>
    public required int MoveAddedInLose { get; set; }

    /// <summary>Price of the first paid continue of a level; each further one costs <see cref="CoinAddedInEachRound"/> more.</summary>
    public required int BaseCoinInLose { get; set; }
    public required int CoinAddedInEachRound { get; set; }

    // Boosters are sold in packs: "Count" is how many are in a pack, "Coin" is the price of the pack.
    public required int BoosterTrowelCount { get; set; }
    public required int BoosterTrowelBuyCoin { get; set; }
    public required int BoosterRakeCount { get; set; }
    public required int BoosterRakeBuyCoin { get; set; }
    public required int BoosterWaterPipeCount { get; set; }
    public required int BoosterWaterPipeBuyCoin { get; set; }

    public required int PowerupRocketCount { get; set; }
    public required int PowerupRocketCoin { get; set; }
    public required int PowerupBombCount { get; set; }
    public required int PowerupBombCoin { get; set; }
    public required int PowerupPinwheelCount { get; set; }
    public required int PowerupPinwheelCoin { get; set; }
}
