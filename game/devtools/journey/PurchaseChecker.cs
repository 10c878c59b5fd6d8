using Wemble.Offers;
using Wemble.Passes;
using Wemble.Shop;

namespace Wemble.DevTools;

/// <summary>
/// Buys things during a <see cref="Journey"/>, and checks that the player gets what they have paid for: the golden tracks of passes,
/// subscription cards with a gift for each day, the starter pack, and the cards of the progressive offer, which end with a peacock for the
/// garden. The computer's clock may be wrong for a while. When it is right again, everything must still be there, and nobody may get more
/// than they have paid for.
/// </summary>
public sealed class PurchaseChecker
{
    readonly GoldenTrackChecker seasonTracks = new("golden ticket", TimeSpan.FromDays(28));
    readonly GoldenTrackChecker teaWeekTracks = new("track of Tea Week", TimeSpan.FromDays(4));
    readonly SubscriptionChecker subscription = new();

    /// <summary>The cards of the peacock's offer that the player has taken, by the start of the offer.</summary>
    readonly Dictionary<DateTimeOffset, string[]> peacockCards = [];

    /// <summary>All payments, for the error message.</summary>
    readonly List<string> payments = [];
    int boughtStarterPacks;
    TimeSpan clockIsAheadBy;
    bool wasClockCorrectedSinceStart;

    static SeasonPassContainer Season => MainContainer.SeasonPassContainer;
    static MiniSeasonPassContainer TeaWeek => MainContainer.MiniSeasonPassContainer;
    static ProgressiveOfferContainer PeacockOffer => Run.Current.Get<ProgressiveOfferContainer>();
    static StartingPackage Starter => Run.Current.Get<StartingPackage>();

    /// <summary>The name of the current season if its golden track is open, otherwise null.</summary>
    static string? SeasonWithOpenTrack => SeasonPassPref.IsActive && SeasonPassPref.IsVIP ? $"{Season.Period.StartTime:s}" : null;

    /// <summary>The name of the current Tea Week if its golden track is open, otherwise null.</summary>
    static string? TeaWeekWithOpenTrack =>
        TeaWeek is { IsCurrentlyActivated: true, IsPremiumPurchased: true } ? $"{TeaWeek.Definition.ID}" : null;

    /// <summary>Called when a test run starts the game. Prepares the checks of what the simulated player buys and receives.</summary>
    /// <param name="clockIsAheadBy">How far the test run has set the computer's clock ahead of the correct time.</param>
    public void OnGameStart(Run run, TimeSpan clockIsAheadBy)
    {
        this.clockIsAheadBy = clockIsAheadBy;
        wasClockCorrectedSinceStart = false;
        subscription.OnGameStart(isClockAhead: clockIsAheadBy > TimeSpan.Zero);
        seasonTracks.OnGameStart();
        teaWeekTracks.OnGameStart();
        run.Get<OrderJournal>().OrderSettled += sale => CountPayment(sale.Model.Seller);
    }

    /// <summary>
    /// Called when a wrong clock is corrected while the game runs. Some features only notice that at the next start, so nothing is checked
    /// until then.
    /// </summary>
    public void OnClockCorrected()
    {
        clockIsAheadBy = default;
        wasClockCorrectedSinceStart = true;
    }

    /// <summary>Buys one of the things that are offered on the map now, drawn at random.</summary>
    public static void BuySomething()
    {
        var purchases = new List<Action>();
        // NeedToBeConvert is true while a pass is running whose golden track the player hasn't bought.
        if (Season.NeedToBeConvert) purchases.Add(() => Checkout.Buy(GoldenTicket.Order()));
        if (TeaWeek.NeedToBeConvert) purchases.Add(() => Checkout.Buy(TeaWeek.Controller.Order()));
        if (SubscriptionLogic.CanBePurchased())
            purchases.Add(() => Checkout.Buy(SubscriptionSeller.PurchaseOf(SubscriptionLogic.Config.shopItemModel!)));
        if (Starter.DealOnMap is { } deal) purchases.Add(() => SpecialOfferPurchaseManager.Buy(Starter, deal));
        if (PeacockOffer.ActivationState == EventState.Active)
        {
            string? nextCard = PeacockOffer.StoredOffer.CardsData.FirstOrDefault(card => card.Value.CanBuy).Key;
            if (nextCard != null) purchases.Add(() => PeacockOffer.Controller.Buy(nextCard, onTaken: rewards => rewards.CreditAll()));
        }
        if (purchases.Count > 0) purchases[Run.Current.VisualRandom.Next(purchases.Count)]();
    }

    /// <summary>Called after each payment. Notes what the player has bought, so that <see cref="Check"/> can look for it.</summary>
    void CountPayment(string seller)
    {
        payments.Add($"{seller} on {LocalTime.Now:s}, {clockIsAheadBy.TotalDays:0.0} days ahead");
        if (seller == Starter.Seller) boughtStarterPacks++;

        // If the clock is wrong, the game may sell a pass that has ended, or begin a subscription on a wrong day. The checkers allow that.
        if (seller == GoldenTicket.Seller) seasonTracks.CountPayment(clockIsAheadBy);
        if (seller == MiniSeasonPassController.Seller) teaWeekTracks.CountPayment(clockIsAheadBy);
        if (seller == SubscriptionSeller.Seller)
        {
            var correctDate = (LocalTime.Now - clockIsAheadBy).Date;
            subscription.CountPayment(correctDate, isClockBehind: clockIsAheadBy < TimeSpan.Zero);
        }
    }

    /// <summary>
    /// Counts the gifts that the player has taken from paid tracks and from the subscription since the last call. Must be called several
    /// times a second, because the game forgets the taken gifts of a pass when the next pass begins.
    /// </summary>
    public void CountNewGifts()
    {
        string? season = SeasonWithOpenTrack;
        var seasonGifts = Season.SeasonPassConfig.OrdinarySteps.Select(step => step.Step).Where(SeasonPassPref.IsVipRewardClaimed);
        seasonTracks.CountNewGifts(season, seasonGifts);

        string? teaWeek = TeaWeekWithOpenTrack;
        var takenGifts = TeaWeek.Progress.persistentCardData;
        var teaWeekGifts = takenGifts.Where(gift => gift.cardType == MiniSeasonPassCardType.Premium).Select(gift => gift.cardIndex);
        teaWeekTracks.CountNewGifts(teaWeek, teaWeekGifts);

        subscription.CountNewGift();
    }

    /// <summary>
    /// Called at the end of a run of the game. Throws an exception if the simulated player has got less or more than they have paid for.
    /// </summary>
    public void Check()
    {
        CountNewGifts();

        // Some features only notice a corrected clock when the game starts again, so the purchases are checked in the next run.
        if (wasClockCorrectedSinceStart) return;

        string? fault = FindFault();
        if (fault != null)
        {
            string allPayments = string.Join("; ", payments);
            throw new InvalidOperationException(
                $"What was paid for is wrong on {Run.Current.Clock.Now:s}: {fault}. Paid: {allPayments}.");
        }

        subscription.OnCheckPassed(LocalTime.Now.Date, isClockRight: clockIsAheadBy == TimeSpan.Zero);
    }

    /// <returns>A description of the first fault, or null.</returns>
    string? FindFault()
    {
        string? fault = subscription.FindExtraGifts()
            ?? FindSecondStarterPack()
            ?? FindPeacockOfferFault()
            ?? seasonTracks.FindFault(SeasonWithOpenTrack, Season.TimeLeft, Season.Tickets.UnusedCount, clockIsAheadBy)
            ?? teaWeekTracks.FindFault(
                TeaWeekWithOpenTrack, TeaWeek.RemainingTimeToNextState, TeaWeek.Controller.Tickets.UnusedCount, clockIsAheadBy);
        if (fault != null) return fault;

        // While the clock is wrong, it is no fault if the game doesn't offer the subscription's gift.
        return clockIsAheadBy == default ? subscription.FindMissingGift(LocalTime.Now.Date) : null;
    }

    string? FindSecondStarterPack() => boughtStarterPacks > 1 ? $"the starter pack was sold {boughtStarterPacks} times" : null;

    /// <summary>
    /// A wrong clock can bring the player back to an offer that they already know. The cards that they took then must still be taken.
    /// </summary>
    string? FindPeacockOfferFault()
    {
        if (PeacockOffer.ActivationState != EventState.Active) return null;
        string[] taken = [.. PeacockOffer.StoredOffer.CardsData.Where(card => card.Value.IsBought).Select(card => card.Key)];
        string[] missing = [.. peacockCards.GetValueOrDefault(PeacockOffer.StoredOffer.StartTime, []).Except(taken)];
        peacockCards[PeacockOffer.StoredOffer.StartTime] = taken;
        return missing.Length == 0 ? null : $"of the peacock's cards {string.Join(", ", missing)} must be paid again";
    }

    public override string ToString() =>
        $"{seasonTracks}, {teaWeekTracks}, {peacockCards.Values.Sum(taken => taken.Length)} of the peacock's cards, "
        + $"{subscription}, {boughtStarterPacks} starter packs";
}

/// <summary>
/// Checks the golden tracks that the player has paid for, for one kind of pass. Each payment must open the track of one pass, and each gift
/// of the track must come once.
/// </summary>
/// <param name="length">How long a pass lasts.</param>
sealed class GoldenTrackChecker(string name, TimeSpan length)
{
    /// <summary>The passes whose golden track was open, with the time when each ends.</summary>
    readonly Dictionary<string, DateTimeOffset> openedPasses = [];

    /// <summary>How often each gift was taken, over all passes.</summary>
    readonly Dictionary<int, int> giftCounts = [];
    string? passAtLastCount;
    HashSet<int> giftsAtLastCount = [];

    int paymentCount;

    /// <summary>How many passes the player must get for the payments, at least.</summary>
    int minPasses;

    /// <summary>Called when the player has paid for a golden track. Usually they must get the track of one more pass for it.</summary>
    public void CountPayment(TimeSpan clockIsAheadBy)
    {
        paymentCount++;
        bool isClockBehind = clockIsAheadBy < TimeSpan.Zero;
        if (isClockBehind) return;  // the game may then sell a pass that has already ended, so the player may get nothing for it
        minPasses++;
    }

    /// <summary>
    /// Called at each start of the game. Gifts that the player took before this start don't count as new, even if they weren't known at the
    /// last start.
    /// </summary>
    public void OnGameStart()
    {
        passAtLastCount = null;
        giftsAtLastCount = [];
    }

    /// <summary>Called several times a second. Counts the gifts that the player took from a golden track since the last call.</summary>
    /// <param name="pass">The pass whose golden track is open. Null if there is none.</param>
    /// <param name="takenGifts">All gifts of this track that the player has taken so far.</param>
    public void CountNewGifts(string? pass, IEnumerable<int> takenGifts)
    {
        HashSet<int> gifts = [.. takenGifts];

        // When the game starts, the player may already have some gifts. They aren't new, so the first call for a pass counts nothing.
        bool isFirstCallForPass = pass != passAtLastCount;
        if (pass != null && !isFirstCallForPass)
        {
            foreach (int newGift in gifts.Except(giftsAtLastCount)) giftCounts[newGift] = giftCounts.GetValueOrDefault(newGift) + 1;
        }
        passAtLastCount = pass;
        giftsAtLastCount = gifts;
    }

    /// <summary>
    /// Checks that each payment has opened the golden track of one pass, or has left a ticket for a later pass. Also checks that the player
    /// hasn't got any gift more often than they have paid for.
    /// </summary>
    /// <param name="pass">The pass whose golden track is open. Null if there is none.</param>
    /// <param name="timeLeft">How long this pass still lasts by the computer's clock.</param>
    /// <param name="unusedTickets">How many tickets were paid for and wait for one of the next passes.</param>
    /// <returns>A description of the fault, or null.</returns>
    public string? FindFault(string? pass, TimeSpan timeLeft, int unusedTickets, TimeSpan clockIsAheadBy)
    {
        if (pass != null) RecordOpenPass(pass, timeLeft, clockIsAheadBy);
        string? fault = FindExtraGift();
        if (fault != null) return fault;

        bool isClockRight = clockIsAheadBy == default;
        if (!isClockRight) return null;  // the game may hide a pass while the clock is wrong
        return FindMissingPass(pass, timeLeft, unusedTickets);
    }

    /// <summary>Records that the player has got this pass, unless a wrong clock has opened it too early or too late.</summary>
    void RecordOpenPass(string pass, TimeSpan timeLeft, TimeSpan clockIsAheadBy)
    {
        var correctTimeLeft = timeLeft + clockIsAheadBy;
        bool isTooEarly = correctTimeLeft > length;
        bool isTooLate = correctTimeLeft <= TimeSpan.Zero;
        if (!isTooEarly && !isTooLate) openedPasses.TryAdd(pass, Run.Current.Clock.Utc + timeLeft);
    }

    string? FindExtraGift()
    {
        foreach (var (gift, count) in giftCounts)
            if (count > paymentCount) return $"the {name} was paid {paymentCount} times, and its gift {gift} has come {count} times";
        return null;
    }

    /// <summary>Finds a pass that the player has paid for and can't use. Call this only while the clock is right.</summary>
    string? FindMissingPass(string? pass, TimeSpan timeLeft, int unusedTickets)
    {
        if (pass == null) return FindLostPass(Run.Current.Clock.Utc) ?? FindUnusedPayment(passesToCome: unusedTickets);

        bool isTooEarly = timeLeft > length;  // the pass was opened while the clock was ahead, and only begins later
        return FindUnusedPayment(passesToCome: isTooEarly ? unusedTickets + 1 : unusedTickets);
    }

    /// <summary>Finds an opened pass that should still be running. Call this if no pass is open.</summary>
    string? FindLostPass(DateTimeOffset now)
    {
        foreach (var (pass, end) in openedPasses)
            if (end > now) return $"the {name} of {pass} has gone, which lasts until {end:s}";
        return null;
    }

    string? FindUnusedPayment(int passesToCome)
    {
        if (openedPasses.Count + passesToCome >= minPasses) return null;
        return $"the {name} was paid {paymentCount} times, and there were {openedPasses.Count}, with {passesToCome} to come";
    }

    public override string ToString() => $"{name} {paymentCount} with {giftCounts.Values.Sum()} gifts";
}
