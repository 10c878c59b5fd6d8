using System.Collections.Immutable;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>What the player gets for continuing after a loss, and what it costs in coins.</summary>
public sealed record ContinueOffer(int Price, int Moves)
{
    /// <summary>Whether the player has lost for the first time in this attempt.</summary>
    public bool IsFirstLoss { get; init; } = true;

    /// <summary>Whether the player has lost so often in a row that each further loss adds moves to the offer.</summary>
    public bool IsAfterManyLosses { get; init; }

    /// <summary>Whether the player may watch a video to continue without paying.</summary>
    public bool AllowsVideo => IsFirstLoss && !IsAfterManyLosses;

    /// <summary>Whether the player may use cards for more moves.</summary>
    public bool AllowsMoveCards => IsFirstLoss;

    /// <summary>The boosters that are put on the board, <see cref="BoosterCount"/> of each kind.</summary>
    public ImmutableArray<ItemType> Boosters { get; init; } = [];
    public int BoosterCount { get; init; } = 1;
}
