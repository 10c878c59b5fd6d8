using Wemble.DevTools;
using Wemble.Offers;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// Everything of the player's that a purchase can increase. Rewards that the player has earned, but that aren't in the stock yet, are
/// included.
/// </summary>
/// <param name="EndlessMinutes">Minutes of endless hearts that the player hasn't received yet.</param>
/// <param name="CardGifts">The daily gifts that the player will still get from subscription cards.</param>
/// <param name="Tickets">Golden tickets, for this season and for coming ones.</param>
/// <param name="Tracks">Premium tracks of the mini season pass, for this week and for coming ones.</param>
/// <param name="Gifts">Unclaimed gifts of a mini season pass that has ended.</param>
sealed record Holdings(Belongings Stock, int EndlessMinutes, int CardGifts, int Tickets, int Tracks, int Gifts)
{
    public static Holdings Now
    {
        get
        {
            var miniPass = MainContainer.MiniSeasonPassContainer;
            return new(
                Belongings.AtNextStart,
                EndlessMinutes: MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart),
                CardGifts: SubscriptionPref.GiftsLeft,
                Tickets: (SeasonPassPref.IsVIP ? 1 : 0) + MainContainer.SeasonPassContainer.Tickets.SpareCount,
                Tracks: (miniPass.IsPremiumPurchased ? 1 : 0) + miniPass.Controller.Tickets.SpareCount,
                Gifts: MiniSeasonPassPref.NotClaimedRewards.Sum(gift => gift.Value));
        }
    }

    int[] Counts =>
    [
        Stock.Coins, Stock.Rockets, Stock.Bombs, Stock.Pinwheels, Stock.Trowels, Stock.Rakes, Stock.WaterPipes, Stock.Blossoms,
        EndlessMinutes, CardGifts, Tickets, Tracks, Gifts,
    ];

    public bool HasMoreThan(Holdings earlier) => Counts.Zip(earlier.Counts).Any(count => count.First > count.Second);
}
