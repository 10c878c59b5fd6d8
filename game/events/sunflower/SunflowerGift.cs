using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>One of the three gifts that the sunflower reaches while it grows.</summary>
/// <param name="Stage">How far the sunflower has grown when it reaches the gift, from 1 to 3.</param>
/// <param name="Wins">How many levels the player must win to get it.</param>
/// <param name="Colour">The colour of the box.</param>
public sealed record SunflowerGift(int Stage, int Wins, string Colour)
{
    public static IReadOnlyList<SunflowerGift> All =>
        [new(1, 2, "green"), new(2, 8, "blue"), new(3, EventSunflowerLogic.SunflowerMaxLevel, "purple")];

    public string Picture => $"gift-{Colour}-{Stage}";
    public RewardItem[] Rewards => EventSunflowerRewardModel.Current.RewardItems[Stage - 1];

    /// <summary>How far the sunflower has grown after this number of wins: one stage for each gift that it has reached.</summary>
    public static int StageAt(int wins) => All.Count(gift => gift.Wins <= wins);
}
