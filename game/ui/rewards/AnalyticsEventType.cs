namespace Wemble.Ui;

/// <summary>Why the player gets rewards in a dialog. The reports about the rewards depend on it.</summary>
public enum AnalyticsEventType
{
    None = 0, TaskDayReward = 1, WelcomeBack = 2, Tournament = 3, RocketTournament = 4, VideoReward = 5, DirectPurchase = 6, GiftCode = 7,
    DailyRewardTopGift = 8, Progressive = 9, SeasonPass = 10, BeginnersLuck = 11, SubscriptionReward = 12, Sunflower = 13, ShopPopup = 14,
}
