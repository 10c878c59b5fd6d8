using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.DevTools;

/// <summary>
/// What the player of a journey has paid for and doesn't get at once: passes, cards, an offer that runs out. With a clock that is right all of it is
/// there until its days are over, whatever the clock said in between, and nobody gets more than was paid for.
/// </summary>
public sealed class PaidAccounts
{
    readonly PaidTracks tickets = new("golden ticket", TimeSpan.FromDays(28)), weeks = new("track of Tea Week", TimeSpan.FromDays(4));
    readonly Dictionary<DateTimeOffset, string[]> peacock = [];
    readonly List<string> payments = [];
    int cards, gifts, packs;
    DateTime cardsEnd, packEnds, lastDayWithRightClock;
    (DateTime? Card, DateTime? Gift) seen;
    TimeSpan clockIsAheadBy;
    bool wasSetRight;

    static SeasonPassContainer Season => MainContainer.SeasonPassContainer;
    static MiniSeasonPassContainer TeaWeek => MainContainer.MiniSeasonPassContainer;
    static ProgressiveOfferContainer Peacock => Run.Current.Get<ProgressiveOfferContainer>();
    static StartingPackage Starter => Run.Current.Get<StartingPackage>();
    static string? OpenSeason => SeasonPassPref.IsActive && SeasonPassPref.IsVIP ? $"{Season.Period.Began:s}" : null;
    static string? OpenWeek => TeaWeek is { IsCurrentlyActivated: true, IsPremiumPurchased: true } ? $"{TeaWeek.Definition.ID}" : null;

    public void Follow(Run run, TimeSpan clockIsAheadBy)
    {
        (this.clockIsAheadBy, wasSetRight) = (clockIsAheadBy, false);
        // The game drops the days that it has seen when the clock shows a later one.
        if (clockIsAheadBy > TimeSpan.Zero) lastDayWithRightClock = default;
        seen = default;
        tickets.Begin();
        weeks.Begin();
        run.Get<OrderJournal>().SettledOne += sale => Count(sale.Model.Seller);
    }

    /// <summary>While the game runs: its next start puts everything in its place.</summary>
    public void NoteClockSetRight() => (clockIsAheadBy, wasSetRight) = (default, true);

    void Count(string seller)
    {
        payments.Add($"{seller} on {LocalTime.Now:s}, {clockIsAheadBy.TotalDays:0.0} days ahead");
        bool isBehind = clockIsAheadBy < TimeSpan.Zero;
        if (seller == GoldenTicket.Seller) tickets.Pay(isBehind);
        if (seller == MiniSeasonPassController.Seller) weeks.Pay(isBehind);
        if (seller == Starter.Seller) packs++;
        if (seller == SubscriptionSeller.Kind) CountCard();
    }

    /// <summary>
    /// A card lasts thirty days, or prolongs the one that runs. If the clock is behind, the game can't know the day of the purchase: the
    /// card then lasts at least thirty days from the last day on which the game ran with a right clock.
    /// </summary>
    void CountCard()
    {
        var today = (LocalTime.Now - clockIsAheadBy).Date;
        bool isOnlyCard = AreCardsOver(today);
        cards++;
        if (clockIsAheadBy < TimeSpan.Zero)
        {
            var end = lastDayWithRightClock.AddDays(SubscriptionLogic.Days);
            if (isOnlyCard || end > cardsEnd) cardsEnd = end;
        }
        else cardsEnd = (isOnlyCard ? today : cardsEnd).AddDays(SubscriptionLogic.Days);
    }

    bool AreCardsOver(DateTime today) => today >= cardsEnd || gifts >= cards * (SubscriptionLogic.Days - 1);

    /// <summary>One of the things that the map offers now.</summary>
    public static void BuySomething()
    {
        var offers = new List<Action>();
        if (Season.NeedToBeConvert) offers.Add(() => Checkout.Buy(GoldenTicket.Order()));
        if (TeaWeek.NeedToBeConvert) offers.Add(() => Checkout.Buy(TeaWeek.Controller.Order()));
        if (SubscriptionLogic.CanBePurchased()) offers.Add(() => Checkout.Buy(SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!)));
        if (Starter.OnMap is { } deal) offers.Add(() => SpecialOfferPurchaseManager.Buy(Starter, deal));
        if (Peacock.ActivationState == EventState.Active && Peacock.Active.CardsData.FirstOrDefault(card => card.Value.CanBuy).Key is { } next)
            offers.Add(() => Peacock.Controller.Buy(next, debt => debt.CreditAll()));
        if (offers.Count > 0) offers[Run.Current.Show.Next(offers.Count)]();
    }

    /// <summary>Several times a second: what is taken between two looks is counted.</summary>
    public void Look()
    {
        tickets.Look(OpenSeason, Season.SeasonPassConfig.OrdinarySteps.Select(step => step.Step).Where(SeasonPassPref.IsVipRewardClaimed));
        weeks.Look(OpenWeek, TeaWeek.Progress.persistentCardData.Where(card => card.cardType == MiniSeasonPassCardType.Premium).Select(card => card.cardIndex));
        var last = seen;
        seen = (SubscriptionPref.StartDate, SubscriptionPref.LastUseDate);
        if (seen.Card != null && seen.Card == last.Card && seen.Gift != last.Gift) gifts++;
    }

    /// <summary>At the end of each start that has come to the map.</summary>
    /// <exception cref="InvalidOperationException">The accounts are wrong.</exception>
    public void Check()
    {
        Look();
        if (wasSetRight) return;
        if (clockIsAheadBy == default) lastDayWithRightClock = LocalTime.Now.Date;
        string? fault = Faults().FirstOrDefault(fault => fault != null);
        if (fault != null) throw new InvalidOperationException($"What was paid for is wrong on {Run.Current.Clock.Now:s}: {fault}. Paid: {string.Join("; ", payments)}.");
    }

    IEnumerable<string?> Faults()
    {
        yield return gifts < cards * SubscriptionLogic.Days || cards == 0 ? null : $"{cards} cards of thirty days have brought {gifts} gifts";
        yield return packs <= 1 ? null : $"the starter pack was sold {packs} times";
        yield return FaultOfPeacock();
        yield return tickets.Fault(OpenSeason, Season.TimeLeft, Season.Tickets.Unused, clockIsAheadBy);
        yield return weeks.Fault(OpenWeek, TeaWeek.RemainingTimeToNextState, TeaWeek.Controller.Tickets.Unused, clockIsAheadBy);
        if (clockIsAheadBy != default) yield break;
        yield return FaultOfCards(LocalTime.Now.Date);
        yield return FaultOfPack(LocalTime.Now);
    }

    /// <summary>Whoever comes again to the same days finds the cards that they took there.</summary>
    string? FaultOfPeacock()
    {
        if (Peacock.ActivationState != EventState.Active) return null;
        string[] taken = [.. Peacock.Active.CardsData.Where(card => card.Value.IsBought).Select(card => card.Key)];
        string[] missing = [.. peacock.GetValueOrDefault(Peacock.Active.StartTime, []).Except(taken)];
        peacock[Peacock.Active.StartTime] = taken;
        return missing.Length == 0 ? null : $"of the peacock's cards {string.Join(", ", missing)} must be paid again";
    }

    /// <summary>A card must have a gift on each of its days, until the player has taken all of them.</summary>
    string? FaultOfCards(DateTime today)
    {
        if (AreCardsOver(today)) return null;
        bool hasGiftToday = SubscriptionPref.LastUseDate?.Date == today || SubscriptionLogic.CanGetDailyReward();
        return hasGiftToday ? null : $"the card of thirty days has no gift today, although it lasts until {cardsEnd:d} and {cards} cards have brought only {gifts}";
    }

    string? FaultOfPack(DateTime now)
    {
        if (Starter.GetModel() is not { } model) return null;
        bool runs = SODatabase.StartingOffer(model.id).Active.IsSet;
        if (runs && packEnds == default) packEnds = now + Starter.DealOf(model).Left;
        return now >= packEnds || runs || packs > 0 ? null : $"the starter pack has gone, which is offered until {packEnds:s}";
    }

    public override string ToString() => $"{tickets}, {weeks}, {peacock.Values.Sum(taken => taken.Length)} of the peacock's cards, {cards} cards of thirty days with {gifts} gifts, {packs} starter packs";
}

/// <summary>Each payment opens the golden track of one pass, and brings each of its gifts once.</summary>
/// <param name="length">Of a pass.</param>
sealed class PaidTracks(string name, TimeSpan length)
{
    readonly Dictionary<string, DateTimeOffset> opened = [];
    readonly Dictionary<int, int> brought = [];
    (string? Pass, HashSet<int> Gifts) seen = (null, []);
    int paid, paidBehind;

    /// <param name="isBehind">When such a clock is right again, its pass may rightly be over.</param>
    public void Pay(bool isBehind)
    {
        paid++;
        if (isBehind) paidBehind++;
    }

    /// <summary>A start may find other gifts taken than the last one left.</summary>
    public void Begin() => seen = (null, []);

    public void Look(string? pass, IEnumerable<int> gifts)
    {
        var last = seen;
        seen = (pass, [.. gifts]);
        if (pass == null || pass != last.Pass) return;
        foreach (int step in seen.Gifts.Except(last.Gifts)) brought[step] = brought.GetValueOrDefault(step) + 1;
    }

    /// <param name="pass">With an open track; null: there is none now.</param>
    /// <param name="ahead">Paid, and waiting for a pass.</param>
    public string? Fault(string? pass, TimeSpan left, int ahead, TimeSpan clockIsAheadBy)
    {
        var rightNow = Run.Current.Clock.Utc - clockIsAheadBy;
        left += clockIsAheadBy;
        if (pass != null && left > length) ahead++;  // a wrong clock has begun it: it is open now, and its ticket goes on to the next
        if (pass != null && left > TimeSpan.Zero && left <= length) opened.TryAdd(pass, rightNow + left);
        if (brought.FirstOrDefault(gift => gift.Value > paid) is { Value: > 0 } more) return $"the {name} was paid {paid} times, and its gift {more.Key} has come {more.Value} times";
        if (clockIsAheadBy != default) return null;
        // Where a wrong clock has begun another for the same days, one of them is open.
        if (pass == null && opened.FirstOrDefault(other => other.Value > rightNow) is { Key: { } gone } end) return $"the {name} of {gone} has gone, which lasts until {end.Value:s}";
        return opened.Count + ahead >= paid - paidBehind ? null : $"the {name} was paid {paid} times, and there were {opened.Count}, with {ahead} to come";
    }

    public override string ToString() => $"{name} {paid} with {brought.Values.Sum()} gifts";
}
