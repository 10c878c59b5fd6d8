using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Offers.SubscriptionPref;

namespace Wemble.Offers;

/// <summary>
/// The card of thirty days: a gift at once, and one to claim on each further day. It needs no scene, since the shop opens in
/// levels too.
/// </summary>
public static class SubscriptionLogic
{
    public const int Days = 30;

    /// <summary>One on each day after the day of the purchase.</summary>
    public const int GiftsOfACard = Days - 1;

    const FeaturesType Me = FeaturesType.Subscription;

    sealed class FromServer
    {
        public SubscriptionConfig? Config;
    }

    static SubscriptionConfig Own => LocalizationUtil.LoadSingleConfig<SubscriptionConfig>("SubscriptionCard", nameof(SubscriptionConfig))!;
    static bool IsClaimedToday => IsActive && LastUseDate?.Date == LocalTime.Now.Date;

    public static SubscriptionConfig Config
    {
        get
        {
            var entry = ABTestRepository.SubscriptionCardConfig;
            var server = Run.Current.Get<FromServer>();
            if (string.IsNullOrWhiteSpace(entry.Json)) server.Config = null;
            else if ((server.Config ??= RemoteEntry.Parse<SubscriptionConfig>(entry.Json)) == null) RemoteEntry.ReportError("Subscription Card: Failed To Load Api Server");
            return server.Config ?? Own;
        }
    }

    public static RewardItem[] GetPurchaseRewards() => [new(RewardType.Coin, Config.purchaseRewardCoins), new(RewardType.InfiniteHeart, Config.purchaseInfHeart)];
    public static RewardItem[] GetDailyRewards() => [new(RewardType.Coin, Config.dailyCoins), new(RewardType.InfiniteHeart, Config.dailyInfHeart)];

    public static bool CanBePurchased() =>
        !CanBeClaim() && Config is { isActive: true, shopItemModel: not null } config && config.startLevel < MainContainer.MetaInventory.LastLevel;

    /// <summary>
    /// True until the player has taken all gifts of the card. No date ends it: if the clock was wrong on the day of the purchase,
    /// the card would otherwise lose gifts that were paid for.
    /// </summary>
    public static bool CanBeClaim()
    {
        if (!IsActive) return false;
        if (StartDate != null) return GiftsLeft > 0;
        Run.Current.Note("error: Subscription data is corrupted");
        IsActive = false;
        return false;
    }

    /// <summary>Also ends yesterday's room for one more heart.</summary>
    public static bool CanGetDailyReward()
    {
        if (IsClaimedToday) return false;
        SwitchBonus(false);
        return CanBeClaim();
    }

    /// <summary>Whole spans of 24 hours since the card began.</summary>
    public static int GetTodaysIndex() => CanBeClaim() ? Math.Max(0, (LocalTime.Now - StartDate!.Value).Days) % Days : throw new InvalidOperationException("Subscription is not active");

    /// <summary>
    /// The purchase has brought the gift of its own day, so the daily gifts begin tomorrow. They are added to those that are left:
    /// a second card can be paid for on a page that was left open in the browser.
    /// </summary>
    public static void Activate()
    {
        GiftsLeft += GiftsOfACard;
        IsActive = true;
        StartDate = LastUseDate = LocalTime.Now;
        Refill();
    }

    /// <returns>Today's gift, owed already; null: there is none.</returns>
    public static Debt? ClaimDailyRewards()
    {
        if (!CanGetDailyReward()) return null;
        LastUseDate = LocalTime.Now;
        GiftsLeft--;
        Refill();
        return Run.Current.Get<OwedRewards>().Owe(null, GetDailyRewards());
    }

    /// <summary>Before the gift's minutes land: while they run, hearts can't be written.</summary>
    static void Refill()
    {
        SwitchBonus(true);
        var stock = MainContainer.MetaInventory;
        stock.Heart = Math.Max(stock.Heart, MainContainer.GameEconomyConfig.MaxHeart);
    }

    internal static MaxHeartModel MakeBonus() => new(Me, IsClaimedToday, Own.dailyMaxHeartAdd);

    /// <summary>Before the first map there is none yet; it will be made from what is stored.</summary>
    static void SwitchBonus(bool isOn) => Run.Current.Get<MaxHeartLogic>().Find(Me)?.IsActive = isOn;
}
