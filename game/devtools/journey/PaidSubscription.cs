using Wemble.Offers;

namespace Wemble.DevTools;

/// <summary>
/// The subscription cards that the player has paid for. Each card lasts thirty days and brings a gift a day, but none on the day of the
/// purchase.
/// </summary>
sealed class PaidSubscription
{
    int cardCount, giftCount;
    DateTime end;

    /// <summary>
    /// The date in the player's save, or default if it is wrong. If the clock is behind when the player buys a card, the card begins on
    /// this date.
    /// </summary>
    DateTime savedDate;
    DateTime? lastCardStart, lastGift;

    /// <summary>Called at each start of the game.</summary>
    public void OnGameStart(bool isClockAhead)
    {
        if (isClockAhead) savedDate = default;  // the game overwrites it with a wrong date

        // Gifts that the player has taken before don't count as new ones.
        lastCardStart = null;
        lastGift = null;
    }

    /// <summary>Called when the game has stored today's date, and the clock is right.</summary>
    public void RememberSavedDate(DateTime today) => savedDate = today;

    /// <summary>Counts a card that the player has bought, and works out until when they must get gifts.</summary>
    /// <param name="today">The correct date, even if the computer's clock is wrong.</param>
    public void CountPayment(DateTime today, bool isClockBehind)
    {
        bool areEarlierCardsOver = AreCardsOver(today);
        cardCount++;

        DateTime start;
        if (isClockBehind) start = savedDate;  // the game uses this date, because the clock's date is earlier
        else if (areEarlierCardsOver) start = today;
        else start = end;

        var newEnd = start.AddDays(SubscriptionLogic.Days);
        bool doEarlierCardsLastLonger = !areEarlierCardsOver && newEnd < end;  // possible if the new card begins on the saved date
        if (!doEarlierCardsLastLonger) end = newEnd;
    }

    /// <summary>Whether the cards have ended, or the player has taken all gifts.</summary>
    bool AreCardsOver(DateTime today)
    {
        const int giftsPerCard = SubscriptionLogic.Days - 1;  // there is none on the day of the purchase
        return today >= end || giftCount >= cardCount * giftsPerCard;
    }

    /// <summary>Counts the gift that the player has taken since the last call, if there is one.</summary>
    public void CountNewGift()
    {
        var cardStart = SubscriptionPref.StartDate;
        var gift = SubscriptionPref.LastUseDate;
        // Buying a subscription card also sets LastUseDate. That doesn't count as a gift.
        bool isSameCard = cardStart != null && cardStart == lastCardStart;
        if (isSameCard && gift != lastGift) giftCount++;
        lastCardStart = cardStart;
        lastGift = gift;
    }

    /// <returns>A description of the fault if the player has got too many gifts, otherwise null.</returns>
    public string? FindExtraGifts()
    {
        // There is no gift on the first day of the first card. Further cards may have one on every day, if there is no gap between them.
        int maxGifts = cardCount * SubscriptionLogic.Days - 1;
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
        return $"the card of thirty days has no gift today, although it lasts until {end:d} and "
            + $"{cardCount} cards have brought only {giftCount}";
    }

    public override string ToString() => $"{cardCount} cards of thirty days with {giftCount} gifts";
}
