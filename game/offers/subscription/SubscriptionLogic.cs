using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Offers.SubscriptionPref;

namespace Wemble.Offers;

/// <summary>
/// The subscription card. It gives a reward at once, and a gift on each of the next 29 days. It isn't renewed. This code must work without
/// the map, because the shop can also be opened in a level.
/// </summary>
/// <remarks>
/// If the player's clock was set back before the purchase, the card would end too early when the clock is right again. So the card may also
/// begin on a later day that the clock had shown before.
/// </remarks>
public static class SubscriptionLogic
{
    public const int DaysPerCard = 30;

    const FeaturesType Feature = FeaturesType.Subscription;

    /// <summary>Holds the server's configuration, so that it is parsed only once in a run.</summary>
    sealed class ServerConfigCache
    {
        public SubscriptionConfig? Config;
    }

    static SubscriptionConfig BuiltInConfig =>
        LocalizationUtil.LoadSingleConfig<SubscriptionConfig>("SubscriptionCard", nameof(SubscriptionConfig))!;

    /// <summary>The server's configuration. If it has sent none, or one that can't be read, the built-in one.</summary>
    public static SubscriptionConfig Config
    {
        get
        {
            string? json = ABTestRepository.SubscriptionCardConfig.Json;
            var cache = Run.Current.Get<ServerConfigCache>();
            if (string.IsNullOrWhiteSpace(json))
            {
                cache.Config = null;
                return BuiltInConfig;
            }
            cache.Config ??= RemoteEntry.Parse<SubscriptionConfig>(json);
            if (cache.Config == null) RemoteEntry.ReportError("Subscription Card: Failed To Load Api Server");
            return cache.Config ?? BuiltInConfig;
        }
    }

    public static RewardItem[] GetPurchaseRewards() =>
        [new(RewardType.Coin, Config.purchaseRewardCoins), new(RewardType.InfiniteHeart, Config.purchaseInfHeart)];

    public static RewardItem[] GetDailyRewards() =>
        [new(RewardType.Coin, Config.dailyCoins), new(RewardType.InfiniteHeart, Config.dailyInfHeart)];

    public static bool CanBePurchased()
    {
        if (CanBeClaim()) return false;
        var config = Config;
        bool isSold = config is { isActive: true, shopItemModel: not null };
        return isSold && config.startLevel < MainContainer.MetaInventory.LastLevel;
    }

    /// <summary>Whether the player has a subscription card with gifts left, for today or for later days.</summary>
    public static bool CanBeClaim()
    {
        if (!HasHadCard) return false;
        if (StartDate == null)
        {
            Run.Current.Note("error: Subscription data is corrupted");
            HasHadCard = false;
            return false;
        }
        return GiftsLeft > 0 && FindStartOfValidCard() != null;
    }

    /// <summary>When the card began. Null if its days are over.</summary>
    static DateTime? FindStartOfValidCard()
    {
        var purchaseDate = StartDate!.Value;
        return HasDaysLeft(purchaseDate.Date) ? purchaseDate : FindLaterStart();
    }

    /// <summary>Finds the start of a card that was bought while the clock was set back. Null if the card's days are over.</summary>
    static DateTime? FindLaterStart()
    {
        foreach (var start in PossibleLaterStarts)
        {
            if (start <= NextGiftDay && HasDaysLeft(start)) return start;
        }
        return null;
    }

    /// <summary>Whether a card that began on this day still has days left.</summary>
    static bool HasDaysLeft(DateTime start)
    {
        int cardCount = 1 + FollowingCards;
        return (NextGiftDay - start).Days < cardCount * DaysPerCard;
    }

    static DateTime NextGiftDay => LocalTime.Now.Date.AddDays(IsClaimedToday ? 1 : 0);
    static bool IsClaimedToday => HasHadCard && LastUseDate?.Date == LocalTime.Now.Date;

    /// <summary>
    /// Whether the player can claim a gift now. If no gift was claimed today, this also takes back the additional heart of the last claim.
    /// </summary>
    public static bool CanGetDailyReward()
    {
        if (IsClaimedToday) return false;
        SetExtraHeart(isActive: false);
        return CanBeClaim();
    }

    /// <summary>The number of whole days (24 hours) since the card began. It starts again at 0 after 30 days.</summary>
    public static int GetTodaysIndex()
    {
        if (!CanBeClaim()) throw new InvalidOperationException("Subscription is not active");
        int daysSinceStart = Math.Max(0, (LocalTime.Now - FindStartOfValidCard()!.Value).Days);
        return daysSinceStart % DaysPerCard;
    }

    /// <summary>
    /// Called when the map opens. Stores today's date. Later dates are kept: they show that the clock was set back, and
    /// <see cref="Activate"/> needs them.
    /// </summary>
    public static void RememberToday()
    {
        var today = LocalTime.Now.Date;
        if (SeenDays.FirstOrDefault() != today) SeenDays = [today, .. SeenDays.Where(day => day > today)];
    }

    /// <summary>
    /// Starts a subscription card, which brings a gift each day. Today's gift counts as claimed, because the purchase has brought its own
    /// reward.
    /// </summary>
    public static void Activate()
    {
        // The player keeps the gifts that are left from an earlier card, because a wrong clock may have ended that card too early.
        GiftsLeft += DaysPerCard - 1;
        HasHadCard = true;
        var now = LocalTime.Now;
        LastUseDate = now;
        StoreStart(now);
        FollowingCards = 0;  // counts the cards that the player buys while this one is valid
        RefillHearts();
    }

    /// <summary>
    /// Stores that the card begins now. If the game was already played on later days, the clock was set back, and the card could end too
    /// early when the clock is right again. So the card can also begin on one of those later days.
    /// </summary>
    static void StoreStart(DateTime now)
    {
        StartDate = now;
        PossibleLaterStarts = [.. SeenDays.Where(day => day > now.Date)];
    }

    /// <summary>
    /// Called when the player has bought a subscription card, which brings a gift each day. Players can pay for a second card on a payment
    /// page that was still open in the browser. The days of the second card follow those of the first.
    /// </summary>
    internal static void ActivateOrProlong()
    {
        if (!CanBeClaim())  // the player has no card with gifts left
        {
            Activate();
            return;
        }
        FollowingCards++;
        GiftsLeft += DaysPerCard;
    }

    /// <returns>Today's gift. The player owns it, but must still receive it. Null if there is no gift now.</returns>
    public static Debt? ClaimDailyRewards()
    {
        if (!CanGetDailyReward()) return null;
        LastUseDate = LocalTime.Now;
        GiftsLeft--;
        RefillHearts();
        return Run.Current.Get<OwedRewards>().Owe(source: null, GetDailyRewards());
    }

    /// <summary>
    /// Fills up the hearts and allows an additional one for today. Call it before the player receives the gift: while infinite hearts are
    /// active, the number of hearts can't be changed.
    /// </summary>
    static void RefillHearts()
    {
        SetExtraHeart(isActive: true);
        var stock = MainContainer.MetaInventory;
        stock.Heart = Math.Max(stock.Heart, MainContainer.GameEconomyConfig.MaxHeart);
    }

    internal static MaxHeartModel MakeExtraHeart() => new(Feature, IsClaimedToday, Config.dailyMaxHeartAdd);

    /// <summary>
    /// Raises the maximum number of hearts, or takes that back. Before the map first opens there is nothing to switch:
    /// <see cref="MakeExtraHeart"/> then reads the saved state.
    /// </summary>
    static void SetExtraHeart(bool isActive) => Run.Current.Get<MaxHeartLogic>().Find(Feature)?.IsActive = isActive;
}
