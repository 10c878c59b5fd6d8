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
    static bool IsClaimedToday => IsActive && LastUseDate?.Date == LocalTime.Now.Date;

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

    /// <summary>True while the player can claim a gift of the card, today or on a later day. Afterwards the next card is sold.</summary>
    public static bool CanBeClaim()
    {
        if (!IsActive) return false;
        if (StartDate == null)
        {
            Run.Current.Note("error: Subscription data is corrupted");
            IsActive = false;
            return false;
        }
        return GiftsLeft > 0 && StartOfPeriod() != null;
    }

    /// <summary>
    /// The start of the thirty days in which the next gift can be claimed; null if they are over. They begin with the purchase. If the
    /// clock was set back before the purchase, it may have been wrong then: the card also runs for thirty days from each later day that
    /// the game had seen, so no gifts are lost when the clock is right again.
    /// </summary>
    static DateTime? StartOfPeriod()
    {
        var nextGift = LocalTime.Now.Date.AddDays(IsClaimedToday ? 1 : 0);
        int days = Days * (1 + More);
        if ((nextGift - StartDate!.Value.Date).Days < days) return StartDate;
        foreach (var start in LaterStarts)
            if (start <= nextGift && (nextGift - start).Days < days) return start;
        return null;
    }

    /// <summary>Called when the map opens: remembers the day, and later days that the clock showed before it was set back.</summary>
    public static void NoteDay()
    {
        var today = LocalTime.Now.Date;
        if (SeenDays.FirstOrDefault() != today) SeenDays = [today, .. SeenDays.Where(day => day > today)];
    }

    /// <summary>Also ends yesterday's room for one more heart.</summary>
    public static bool CanGetDailyReward()
    {
        if (IsClaimedToday) return false;
        SwitchBonus(false);
        return CanBeClaim();
    }

    /// <summary>Whole spans of 24 hours since the card began.</summary>
    public static int GetTodaysIndex() => CanBeClaim() ? Math.Max(0, (LocalTime.Now - StartOfPeriod()!.Value).Days) % Days : throw new InvalidOperationException("Subscription is not active");

    /// <summary>The purchase has brought the gift of its own day, so the daily gifts begin tomorrow.</summary>
    public static void Activate()
    {
        // Gifts that are left of an earlier card are kept: only a wrong clock may have ended it.
        GiftsLeft += Days - 1;
        IsActive = true;
        StartDate = LastUseDate = LocalTime.Now;
        LaterStarts = [.. SeenDays.Where(day => day > LocalTime.Now.Date)];
        More = 0;
        Refill();
    }

    /// <summary>A second card can be paid for on a page that was left open in the browser. Its days follow those of the first.</summary>
    internal static void ActivateOrProlong()
    {
        if (!CanBeClaim())
        {
            Activate();
            return;
        }
        More++;
        GiftsLeft += Days;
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
