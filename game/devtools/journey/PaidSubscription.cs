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
    DateTime? lastCardStart, lastGift;

    /// <summary>The last correct date that the game has saved. Default if it has saved a wrong one since then.</summary>
    public DateTime LastCorrectDate { get; set; }

    /// <summary>Called at each start of the game.</summary>
    public void OnGameStart(bool isClockAhead)
    {
        if (isClockAhead) LastCorrectDate = default;  // the game overwrites it with a wrong date

        // Gifts that the player has taken before don't count as new ones.
        lastCardStart = null;
        lastGift = null;
    }

    /// <summary>Called when the player has bought a card. Works out until when they must get gifts.</summary>
    public void CountPayment(TimeSpan clockIsAheadBy)
    {
        var correctDate = (LocalTime.Now - clockIsAheadBy).Date;
        bool isClockBehind = clockIsAheadBy < TimeSpan.Zero;
        bool hasEarlierCard = !AreCardsOver(correctDate);
        cardCount++;
        if (isClockBehind) end = FindEndWithClockBehind(hasEarlierCard);
        else if (hasEarlierCard) end = end.AddDays(SubscriptionLogic.Days);  // the new card follows the earlier one
        else end = correctDate.AddDays(SubscriptionLogic.Days);
    }

    /// <summary>
    /// If the clock is behind when the player buys a card, the card begins on the last correct date that the game has saved. Then an
    /// earlier card may last longer than the new one.
    /// </summary>
    DateTime FindEndWithClockBehind(bool hasEarlierCard)
    {
        var endOfNewCard = LastCorrectDate.AddDays(SubscriptionLogic.Days);
        bool doesEarlierCardLastLonger = hasEarlierCard && end > endOfNewCard;
        return doesEarlierCardLastLonger ? end : endOfNewCard;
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
