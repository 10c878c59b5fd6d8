using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

// SAVE: all names and numbers of this file are the server's.

public enum MiniSeasonPassCardType { Free = 0, Premium = 1, Special = 2 }

public enum MiniSeasonPassCardRewardType { SingleReward = 0, ChestReward = 1, IncreaseHeartReward = 2 }

public sealed class MiniSeasonPassStepModel
{
    public int stepIndex, pointsNeededToUnlock;
    public MiniSeasonPassCardModel premiumCardModel = new() { cardType = MiniSeasonPassCardType.Premium }, freeCardModel = new();

    public MiniSeasonPassCardModel[] Cards() => [freeCardModel, premiumCardModel];
}

public sealed class MiniSeasonPassCardModel
{
    public MiniSeasonPassCardType cardType;
    public MiniSeasonPassCardRewardType rewardType;
    public RewardItem singleRewardItem = new(RewardType.None, 0);
    public List<RewardItem> chestRewardItems = [];
    public int adderHeartNumber;

    [JsonIgnore] public bool IsChest => rewardType == MiniSeasonPassCardRewardType.ChestReward;
    [JsonIgnore] public bool IsMoreHearts => rewardType == MiniSeasonPassCardRewardType.IncreaseHeartReward;

    public List<RewardItem> Rewards() => IsChest ? chestRewardItems : IsMoreHearts ? [] : [singleRewardItem];
}

public sealed class MiniSeasonPassBigPrizeCardModel
{
    public int pointsNeededToUnlock;
    public List<RewardItem> bigRewardItems = [];

    public List<RewardItem> Times(int stack) => stack <= 0 ? [] : bigRewardItems.ConvertAll(item => new RewardItem(item.Type, item.Value * stack));
}

public sealed record MiniSeasonPassPurchaseModel(string sku = "", int priceInToman = 0);
