using Wemble.Inventory;

namespace Wemble.Ui;

public enum TableZone { None, Up, Down }

/// <summary>What a rank will bring; a tap on its picture shows it.</summary>
/// <param name="Words">A line below the rewards.</param>
public sealed record TablePrize(string Picture, IReadOnlyList<RewardItem> Rewards, string? Words = null);

/// <summary>One player or team in a table.</summary>
/// <param name="Name">Written by anyone: it is shown as plain text and cut to its room.</param>
/// <param name="Face">The name of its picture.</param>
public sealed record TableLine(int Rank, string Name, string Face, int Score)
{
    public bool IsOwn { get; init; }
    public bool IsResident { get; init; }

    /// <summary>What the score counts.</summary>
    public Picture? ScorePicture { get; init; }

    /// <summary>Softer, below the name.</summary>
    public string Detail { get; init; } = "";
    public TablePrize? Prize { get; init; }
    public TableZone Zone { get; init; }

    /// <summary>Stands below the last row that rises, or above the first that falls.</summary>
    public string? ZoneWords { get; init; }
    public Action? Tapped { get; init; }
}
