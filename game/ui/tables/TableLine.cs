using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Whether the player in a row will move up or down, for example to another league.</summary>
public enum TableZone { None, Up, Down }

/// <summary>The prize for a rank. A tap on its picture shows the rewards in it.</summary>
/// <param name="Words">A text below the rewards.</param>
public sealed record TablePrize(string Picture, IReadOnlyList<RewardItem> Rewards, string? Words = null);

/// <summary>The data of one row in a <see cref="Table"/>: a player or a team.</summary>
/// <param name="Name">The name that the player has chosen. It is shown without markup and cut if it is too long.</param>
/// <param name="Face">The name of the player's picture.</param>
public sealed record TableLine(int Rank, string Name, string Face, int Score)
{
    public bool IsOwn { get; init; }

    /// <summary>Whether this is a computer player.</summary>
    public bool IsResident { get; init; }

    /// <summary>A picture of what the score counts. Null: a cup.</summary>
    public Picture? ScorePicture { get; init; }

    /// <summary>A smaller text below the name.</summary>
    public string Detail { get; init; } = "";
    public TablePrize? Prize { get; init; }
    public TableZone Zone { get; init; }

    /// <summary>
    /// A text at the border of the zone. Only one row of each zone has it: the last player who moves up has it below the row, and the first
    /// player who moves down above it.
    /// </summary>
    public string? ZoneWords { get; init; }
    public Action? Tapped { get; init; }
}
