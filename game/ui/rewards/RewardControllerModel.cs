using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>What a <see cref="RewardControllerPopup"/> shows.</summary>
public sealed record RewardControllerModel
{
    public required string Title { get; init; }

    /// <summary>The name of the picture. Used only if there is no <see cref="Figure"/>.</summary>
    public string Picture { get; init; } = "";

    /// <summary>The name of an animated figure that is shown in place of a picture.</summary>
    public string Figure { get; init; } = "";
    public string SkinName { get; init; } = "";

    /// <summary>The animation of the figure until the player taps.</summary>
    public string StartingAnimation { get; init; } = "idle";

    /// <summary>The animation that the figure plays once after the tap. Empty: none.</summary>
    public string OnClickAnimation { get; init; } = "";

    public float Scale { get; init; } = 1;

    /// <summary>Rewards that the player gets together with the thing in the picture.</summary>
    public IReadOnlyList<RewardItem> CommonRewards { get; init; } = [];
    public AnalyticsEventType EventType { get; init; }

    /// <summary>Called once, when all dialogs are closed.</summary>
    public Action? PostRewardCallback { get; init; }
}
