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

    /// <summary>The card runs. One that is over is put away.</summary>
    public static bool CanBeClaim()
    {
        if (!IsActive || RunsAt(LocalTime.Now)) return IsActive;
        if (StartDate == null) Run.Current.Note("error: Subscription data is corrupted");
        Period.End();
        return false;
    }

    /// <summary>Whole days count, from the beginning of the first.</summary>
    static DateTime? End => StartDate?.Date + Length * (1 + More);

    static bool RunsAt(DateTime time) => time < End;

    static void NotePeriod() => Period.Begin(LocalTime.At(StartDate!.Value.Date), LocalTime.At(End!.Value));

    /// <summary>The clock was ahead for a while, and the card seemed to be over. One that was bought meanwhile lengthens it, and is gone itself.</summary>
    internal static void GoBackToLastCard()
    {
        bool isAhead = IsActive && Period.Began is { } began && Stored.IsAhead(began);
        if (IsActive && !isAhead && RunsAt(LocalTime.Now))
        {
            NotePeriod();  // a clock that was behind has moved its dates
            return;
        }
        var (bought, given) = (1 + More, Given);
        if (isAhead) IsActive = false;
        bool goesOn = Period.TryReopen();
        if (!isAhead) return;
        if (goesOn) (More, Given) = (More + bought, Given + given);
        IsActive = true;
        NotePeriod();
    }

    /// <summary>Yesterday's room for more hearts ends with this question.</summary>
    public static bool CanGetDailyReward()
    {
        bool runs = CanBeClaim();
        if (runs && (IsClaimedToday || Given >= Days * (1 + More) - 1)) return false;
        SwitchBonus(false);
        return runs;
    }

    /// <summary>Whole spans of 24 hours since the card began.</summary>
    public static int GetTodaysIndex() => CanBeClaim() ? (LocalTime.Now - StartDate!.Value).Days % Days : throw new InvalidOperationException("Subscription is not active");

    public static void Activate()
    {
        (IsActive, StartDate, LastUseDate, More) = (true, LocalTime.Now, LocalTime.Now, 0);
        Given = 0;
        NotePeriod();
        Refill();
    }

    /// <summary>A second card can be paid on a page that was left open in the browser: its days follow those of the first.</summary>
    internal static void ActivateOrProlong()
    {
        if (!CanBeClaim()) Activate();
        else
        {
            More++;
            NotePeriod();
        }
    }

    /// <returns>Today's gift, owed already; null: there is none.</returns>
    public static Debt? ClaimDailyRewards()
    {
        if (!CanGetDailyReward()) return null;
        LastUseDate = LocalTime.Now;
        Given++;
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

    internal static MaxHeartModel MakeBonus() => new(Me, CanBeClaim() && IsClaimedToday, Own.dailyMaxHeartAdd);

    /// <summary>Before the first map there is none yet; it will be made from what is stored.</summary>
    static void SwitchBonus(bool isOn) => Run.Current.Get<MaxHeartLogic>().Find(Me)?.IsActive = isOn;
}
