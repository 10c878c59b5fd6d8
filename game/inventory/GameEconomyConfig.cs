namespace Wemble.Inventory;

/// <summary>What things cost and how much the player starts with.</summary>
public sealed class GameEconomyConfig
{
    /// <summary>Coins of a new player.</summary>
    public int DefaultCoin { get; set; } = 1000;

    /// <summary>Price of refilling the hearts.</summary>
    public int RefillCoin { get; set; } = 900;
    public int MaxHeart { get; set; } = 5;

    /// <summary>Minutes until one heart is back.</summary>
    public int TimeToRefill { get; set; } = 30;

    public int MoveAddedInLose { get; set; } = 5;

    /// <summary>Price of the first paid continue of a level; each further one costs <see cref="CoinAddedInEachRound"/> more.</summary>
    public int BaseCoinInLose { get; set; } = 900;
    public int CoinAddedInEachRound { get; set; } = 500;

    public int BoosterTrowelCount { get; set; } = 3;
    public int BoosterTrowelBuyCoin { get; set; } = 900;
    public int BoosterRakeCount { get; set; } = 3;
    public int BoosterRakeBuyCoin { get; set; } = 1200;
    public int BoosterWaterPipeCount { get; set; } = 3;
    public int BoosterWaterPipeBuyCoin { get; set; } = 1200;

    public int PowerupRocketCount { get; set; } = 3;
    public int PowerupRocketCoin { get; set; } = 900;
    public int PowerupBombCount { get; set; } = 3;
    public int PowerupBombCoin { get; set; } = 1200;
    public int PowerupPinwheelCount { get; set; } = 3;
    public int PowerupPinwheelCoin { get; set; } = 1500;
}
