namespace Wemble.Inventory;

/// <summary>How the credit of a reward is reported: the type of the place and up to three parts of its name.</summary>
public sealed record RewardSource(string ItemType, string Part1, string? Part2 = null, string? Part3 = null);
