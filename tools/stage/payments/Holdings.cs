using Wemble.DevTools;
using Wemble.Offers;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>All that money can bring, with what is owed.</summary>
/// <param name="Tracks">Of Tea Week, with those of coming weeks.</param>
/// <param name="Gifts">That were left by an ended one.</param>
sealed record Holdings(Belongings Stock, int EndlessMinutes, int Cards, int Tickets, int Tracks, int Gifts)
{
    public static Holdings Now => new(Belongings.Due,
        MainContainer.OwedRewards.Left(RewardType.InfiniteHeart), SubscriptionLogic.CanBeClaim() ? 1 + SubscriptionPref.More : 0,
        (SeasonPassPref.IsVIP ? 1 : 0) + MainContainer.SeasonPassContainer.Tickets.Ahead,
        (MainContainer.MiniSeasonPassContainer.IsPremiumPurchased ? 1 : 0) + MainContainer.MiniSeasonPassContainer.Controller.Tickets.Ahead, MiniSeasonPassPref.NotClaimedRewards.Sum(gift => gift.Value));

    int[] Counts => [Stock.Coins, Stock.Rockets, Stock.Bombs, Stock.Pinwheels, Stock.Trowels, Stock.Rakes, Stock.WaterPipes, Stock.Blossoms, EndlessMinutes, Cards, Tickets, Tracks, Gifts];

    public bool HasMoreThan(Holdings earlier) => Counts.Zip(earlier.Counts).Any(count => count.First > count.Second);
}
