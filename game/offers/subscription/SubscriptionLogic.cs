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

    const FeaturesType Me = FeaturesType.Subscription;

    sealed class FromServer
    {
        public SubscriptionConfig? Config;
    }

    static SubscriptionConfig Own => LocalizationUtil.LoadSingleConfig<SubscriptionConfig>("SubscriptionCard", nameof(SubscriptionConfig))!;
    static bool IsClaimedToday => LastUseDate?.Date == LocalTime.Now.Date;

    public static SubscriptionConfig Config
    {
        get
        {
            var entry = ABTestRepository.SubscriptionCardConfig;
            var server = Run.Current.Get<FromServer>();
            if (string.IsNullOrWhiteSpace(entry.Json)) server.Config = null;
            else if ((server.Config ??= RemoteEntry.Parse<SubscriptionConfig>(entry.Json)) == null) RemoteEntry.Complain("Subscription Card: Failed To Load Api Server");
            return server.Config ?? Own;
        }
    }

    public static RewardItem[] GetPurchaseRewards() => [new(RewardType.Coin, Config.purchaseRewardCoins), new(RewardType.InfiniteHeart, Config.purchaseInfHeart)];
    public static RewardItem[] GetDailyRewards() => [new(RewardType.Coin, Config.dailyCoins), new(RewardType.InfiniteHeart, Config.dailyInfHeart)];

    public static bool CanBePurchased() =>
        !CanBeClaim() && Config is { isActive: true, shopItemModel: not null } config && config.startLevel < MainContainer.MetaInventory.LastLevel;

    /// <summary>Whether a card runs. It ends with its last day, or earlier with its last gift; then the player can buy the next one.</summary>
    public static bool CanBeClaim() => HasDaysLeft() && GiftsLeft > 0;

    /// <summary>After its last day the card stays stored: if only a wrong clock has ended it, it goes on once the clock is right.</summary>
    static bool HasDaysLeft()
    {
        if (!IsActive) return false;
        if (StartDate is { } start) return LocalTime.Now < start.Date + Length * (1 + More);
        Run.Current.Note("error: Subscription data is corrupted");
        return IsActive = false;
    }

    /// <summary>Also takes away the extra heart of the last claim once its day is over.</summary>
    public static bool CanGetDailyReward()
    {
        if (HasDaysLeft() && IsClaimedToday) return false;
        SwitchBonus(false);
        return CanBeClaim();
    }

    /// <summary>Whole spans of 24 hours since the card began.</summary>
    public static int GetTodaysIndex() => CanBeClaim() ? Math.Max(0, (LocalTime.Now - StartDate!.Value).Days) % Days : throw new InvalidOperationException("Subscription is not active");

    /// <summary>The day of the purchase has its own gift. Days that are left of a card before it may only seem to be over.</summary>
    public static void Activate()
    {
        GiftsLeft += Days - 1;
        (IsActive, StartDate, LastUseDate, More) = (true, LocalTime.Now, LocalTime.Now, 0);
        Refill();
    }

    /// <summary>A second card can be paid on a page that was left open in the browser: its days follow those of the first.</summary>
    internal static void ActivateOrProlong()
    {
        if (!CanBeClaim()) Activate();
        else (More, GiftsLeft) = (More + 1, GiftsLeft + Days);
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
        SwitchBonus(IsActive);
        var stock = MainContainer.MetaInventory;
        stock.Heart = Math.Max(stock.Heart, MainContainer.GameEconomyConfig.MaxHeart);
    }

    internal static MaxHeartModel MakeBonus() => new(Me, HasDaysLeft() && IsClaimedToday, Own.dailyMaxHeartAdd);

    /// <summary>Before the first map there is none yet; it will be made from what is stored.</summary>
    static void SwitchBonus(bool isOn) => Run.Current.Get<MaxHeartLogic>().Find(Me)?.IsActive = isOn;
}
