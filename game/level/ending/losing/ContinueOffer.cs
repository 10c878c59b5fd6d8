using System.Collections.Immutable;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>What the player gets for going on after a loss, and for how many coins.</summary>
public sealed record ContinueOffer(int Price, int Moves)
{
    /// <summary>How often the level was lost, films and cards counted: these are offered in the first turn alone.</summary>
    public int Turn { get; init; } = 1;

    /// <summary>Some of the moves are for several levels lost in a row. No film is offered beside them.</summary>
    public bool HasMoreMoves { get; init; }

    /// <summary>Put on the board, so many of each.</summary>
    public ImmutableArray<ItemType> Boosters { get; init; } = [];
    public int BoosterCount { get; init; } = 1;
}
