using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

// SAVE: don't change the names and numbers in this file, because the server uses them.

/// <summary>The kind of a card. A special card has a picture of its own, and can be taken without the premium track.</summary>
public enum MiniSeasonPassCardType { Free = 0, Premium = 1, Special = 2 }

public enum MiniSeasonPassCardRewardType { SingleReward = 0, ChestReward = 1, IncreaseHeartReward = 2 }

/// <summary>A step of the mini pass, with its gift on the free track and its gift on the premium track.</summary>
public sealed class MiniSeasonPassStepModel
{
    public int stepIndex, pointsNeededToUnlock;
    public MiniSeasonPassCardModel premiumCardModel = new() { cardType = MiniSeasonPassCardType.Premium }, freeCardModel = new();

    public MiniSeasonPassCardModel[] Cards() => [freeCardModel, premiumCardModel];

    /// <summary>Finds the card that gives more hearts. If both do, it is the premium card. Null if none does.</summary>
    public MiniSeasonPassCardModel? FindHeartCard() => Array.FindLast(Cards(), card => card.IsMoreHearts);
}

/// <summary>A gift: one reward, a chest with several rewards, or a higher maximum of hearts.</summary>
public sealed class MiniSeasonPassCardModel
{
    public MiniSeasonPassCardType cardType;
    public MiniSeasonPassCardRewardType rewardType;
    public RewardItem singleRewardItem = new(RewardType.None, 0);
    public List<RewardItem> chestRewardItems = [];
    public int adderHeartNumber;

    [JsonIgnore] public bool IsChest => rewardType == MiniSeasonPassCardRewardType.ChestReward;
    [JsonIgnore] public bool IsMoreHearts => rewardType == MiniSeasonPassCardRewardType.IncreaseHeartReward;

    /// <summary>The rewards that go into the player's stock. A higher maximum of hearts isn't one of them.</summary>
    public List<RewardItem> Rewards()
    {
        if (IsChest) return chestRewardItems;
        if (IsMoreHearts) return [];
        return [singleRewardItem];
    }
}

public sealed class MiniSeasonPassBigPrizeCardModel
{
    public int pointsNeededToUnlock;
    public List<RewardItem> bigRewardItems = [];

    /// <summary>The rewards of several big prizes, added up.</summary>
    public List<RewardItem> RewardsOf(int count)
    {
        if (count <= 0) return [];
        return bigRewardItems.ConvertAll(item => new RewardItem(item.Type, item.Value * count));
    }
}

public sealed record MiniSeasonPassPurchaseModel(string sku = "", int priceInToman = 0);
