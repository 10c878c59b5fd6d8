using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>One of the three gifts that the sunflower reaches while it grows.</summary>
/// <param name="Step">The gift's number, from 1 to 3.</param>
/// <param name="Wins">How many levels the player must win to get it.</param>
/// <param name="Colour">The colour of the box.</param>
public sealed record SunflowerGift(int Step, int Wins, string Colour)
{
    public static IReadOnlyList<SunflowerGift> All =>
        [new(1, 2, "green"), new(2, 8, "blue"), new(3, EventSunflowerLogic.SunflowerMaxLevel, "purple")];

    public string Picture => $"gift-{Colour}-{Step}";
    public RewardItem[] Rewards => EventSunflowerRewardModel.Current.RewardItems[Step - 1];

    /// <summary>How many gifts the sunflower has reached after this number of wins. The sunflower's picture depends on it.</summary>
    public static int GrowStepAt(int wins) => All.Count(gift => gift.Wins <= wins);
}
