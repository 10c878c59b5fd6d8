using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>What a <see cref="RewardControllerPopup"/> presents.</summary>
public sealed record RewardControllerModel
{
    public required string Title { get; init; }

    /// <summary>A picture by its name, unless there is a <see cref="Figure"/>.</summary>
    public string Picture { get; init; } = "";

    /// <summary>A puppet by its name, in its skin. It moves in one way until the player taps, and then in the other, once.</summary>
    public string Figure { get; init; } = "";
    public string SkinName { get; init; } = "";
    public string StartingAnimation { get; init; } = "idle";
    public string OnClickAnimation { get; init; } = "";

    public float Scale { get; init; } = 1;

    /// <summary>Goods that come with it.</summary>
    public IReadOnlyList<RewardItem> CommonRewards { get; init; } = [];
    public AnalyticsEventType EventType { get; init; }

    /// <summary>Called once, when all dialogs are closed.</summary>
    public Action? PostRewardCallback { get; init; }
}
