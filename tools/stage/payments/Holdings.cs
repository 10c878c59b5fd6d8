using Wemble.DevTools;
using Wemble.Offers;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// Everything of the player's that a purchase can increase. Rewards that the player has earned, but that aren't in the stock yet, are
/// included.
/// </summary>
/// <param name="InfiniteHeartMinutes">Minutes of infinite hearts that the player hasn't received yet.</param>
/// <param name="CardGifts">The daily gifts that the player will still get from subscription cards.</param>
/// <param name="GoldenTickets">For this season and for coming ones.</param>
/// <param name="PremiumTracks">Of the mini season pass, for this week and for coming ones.</param>
/// <param name="MiniPassGifts">Unclaimed gifts of a mini season pass that has ended.</param>
sealed record Holdings(
    Belongings Stock, int InfiniteHeartMinutes, int CardGifts, int GoldenTickets, int PremiumTracks, int MiniPassGifts)
{
    public static Holdings Now
    {
        get
        {
            var miniPass = MainContainer.MiniSeasonPassContainer;
            return new(
                Belongings.AtNextStart,
                InfiniteHeartMinutes: MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart),
                CardGifts: SubscriptionPref.GiftsLeft,
                GoldenTickets: (SeasonPassPref.IsVIP ? 1 : 0) + MainContainer.SeasonPassContainer.Tickets.SpareCount,
                PremiumTracks: (miniPass.IsPremiumPurchased ? 1 : 0) + miniPass.Controller.Tickets.SpareCount,
                MiniPassGifts: MiniSeasonPassPref.NotClaimedRewards.Sum(gift => gift.Value));
        }
    }

    int[] Counts =>
    [
        Stock.Coins, Stock.Rockets, Stock.Bombs, Stock.Pinwheels, Stock.Trowels, Stock.Rakes, Stock.WaterPipes, Stock.Blossoms,
        InfiniteHeartMinutes, CardGifts, GoldenTickets, PremiumTracks, MiniPassGifts,
    ];

    public bool HasMoreThan(Holdings earlier) => Counts.Zip(earlier.Counts).Any(count => count.First > count.Second);
}
