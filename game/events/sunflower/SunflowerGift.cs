using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>One of the three gifts along the rule.</summary>
/// <param name="Step">1 to 3: the flower's size when it is reached.</param>
public sealed record SunflowerGift(int Step, int Wins, string Colour)
{
    public static IReadOnlyList<SunflowerGift> All => [new(1, 2, "green"), new(2, 8, "blue"), new(3, EventSunflowerLogic.SunflowerMaxLevel, "purple")];

    public string Picture => $"gift-{Colour}-{Step}";
    public RewardItem[] Rewards => EventSunflowerRewardModel.Current.RewardItems[Step - 1];

    /// <summary>0 to 3.</summary>
    public static int GrowStepAt(int wins) => All.Count(gift => gift.Wins <= wins);
}
