using Wemble.DevTools;
using Wemble.Offers;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>All that money can bring, with what is owed.</summary>
/// <param name="CardGifts">The daily gifts that are left of the cards of thirty days.</param>
/// <param name="Tracks">Of Tea Week, with those of coming weeks.</param>
/// <param name="Gifts">That were left by an ended one.</param>
sealed record Holdings(Belongings Stock, int EndlessMinutes, int CardGifts, int Tickets, int Tracks, int Gifts)
{
    public static Holdings Now => new(Belongings.Due,
        MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart), SubscriptionPref.GiftsLeft,
        (SeasonPassPref.IsVIP ? 1 : 0) + MainContainer.SeasonPassContainer.Tickets.UnassignedCount,
        (MainContainer.MiniSeasonPassContainer.IsPremiumPurchased ? 1 : 0) + MainContainer.MiniSeasonPassContainer.Controller.Tickets.UnassignedCount, MiniSeasonPassPref.NotClaimedRewards.Sum(gift => gift.Value));

    int[] Counts => [Stock.Coins, Stock.Rockets, Stock.Bombs, Stock.Pinwheels, Stock.Trowels, Stock.Rakes, Stock.WaterPipes, Stock.Blossoms, EndlessMinutes, CardGifts, Tickets, Tracks, Gifts];

    public bool HasMoreThan(Holdings earlier) => Counts.Zip(earlier.Counts).Any(count => count.First > count.Second);
}
