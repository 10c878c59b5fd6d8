using Wemble.Offers;

namespace Wemble.DevTools;

/// <summary>
/// Checks that the player gets the gifts of the subscription cards that they have paid for. Each card lasts thirty days and brings a gift a
/// day, but none on the day of the purchase.
/// </summary>
sealed class SubscriptionChecker
{
    int cardCount, giftCount;

    /// <summary>The cards must last at least until this day.</summary>
    DateTime earliestEnd;

    /// <summary>The stored dates at the last call of <see cref="CountNewGift"/>: when the card began, and when a gift was taken.</summary>
    DateTime? seenCardStart, seenGiftDate;

    /// <summary>
    /// The last correct date that the game has saved. If the clock is behind when the player buys a card, the card lasts for thirty days
    /// from this date, or longer. Default if the game has overwritten the date, because the clock was ahead.
    /// </summary>
    DateTime lastCorrectDate;

    /// <summary>Called at each start of the game.</summary>
    public void OnGameStart(bool isClockAhead)
    {
        if (isClockAhead) lastCorrectDate = default;  // the game overwrites it with a wrong date

        // Gifts that the player has taken before don't count as new ones.
        seenCardStart = null;
        seenGiftDate = null;
    }

    /// <summary>Called at the end of a run of the game. The game has saved today's date by then.</summary>
    public void OnCheckPassed(DateTime today, bool isClockRight)
    {
        if (isClockRight) lastCorrectDate = today;
    }

    /// <summary>
    /// Called when the simulated player has bought a subscription card. Calculates until which day the player's cards must last at least.
    /// </summary>
    /// <param name="correctDate">Today's date, even if the game sees a wrong clock.</param>
    public void CountPayment(DateTime correctDate, bool isClockBehind)
    {
        bool hasRunningCard = !AreCardsOver(correctDate);
        cardCount++;
        if (isClockBehind)
        {
            earliestEnd = FindEndWithClockBehind(hasRunningCard);
            return;
        }
        var startOfNewCard = hasRunningCard ? earliestEnd : correctDate;
        earliestEnd = startOfNewCard.AddDays(SubscriptionLogic.DaysPerCard);
    }

    /// <summary>Returns until which day the cards must last at least if the clock was behind when the player bought the last one.</summary>
    DateTime FindEndWithClockBehind(bool hasRunningCard)
    {
        var endOfNewCard = lastCorrectDate.AddDays(SubscriptionLogic.DaysPerCard);
        bool doesRunningCardLastLonger = hasRunningCard && earliestEnd > endOfNewCard;
        return doesRunningCardLastLonger ? earliestEnd : endOfNewCard;
    }

    /// <summary>Whether the cards have ended, or the player has taken all gifts.</summary>
    bool AreCardsOver(DateTime today)
    {
        const int giftsPerCard = SubscriptionLogic.DaysPerCard - 1;  // there is none on the day of the purchase
        return today >= earliestEnd || giftCount >= cardCount * giftsPerCard;
    }

    /// <summary>Counts the gift that the player has taken since the last call, if there is one.</summary>
    public void CountNewGift()
    {
        var cardStart = SubscriptionPref.StartDate;
        var giftDate = SubscriptionPref.LastUseDate;
        // Buying a subscription card also sets LastUseDate. That doesn't count as a gift.
        bool isSameCard = cardStart != null && cardStart == seenCardStart;
        if (isSameCard && giftDate != seenGiftDate) giftCount++;
        seenCardStart = cardStart;
        seenGiftDate = giftDate;
    }

    /// <returns>A description of the fault if the player has got too many gifts, otherwise null.</returns>
    public string? FindExtraGifts()
    {
        // There is no gift on the first day of the first card. Further cards may have one on every day, if there is no gap between them.
        int maxGifts = cardCount * SubscriptionLogic.DaysPerCard - 1;
        if (cardCount == 0 || giftCount <= maxGifts) return null;
        return $"{cardCount} cards of thirty days have brought {giftCount} gifts";
    }

    /// <summary>A card must have a gift on each of its days, until the player has taken all of them.</summary>
    /// <returns>A description of the fault if there is no gift today, otherwise null.</returns>
    public string? FindMissingGift(DateTime today)
    {
        if (AreCardsOver(today)) return null;
        bool hasGiftToday = SubscriptionPref.LastUseDate?.Date == today || SubscriptionLogic.CanGetDailyReward();
        if (hasGiftToday) return null;
        return $"the card of thirty days has no gift today, although it lasts until {earliestEnd:d} and "
            + $"{cardCount} cards have brought only {giftCount}";
    }

    public override string ToString() => $"{cardCount} cards of thirty days with {giftCount} gifts";
}
