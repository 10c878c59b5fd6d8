using System.Collections.Immutable;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>What the player gets for going on after a loss.</summary>
/// <param name="Turn">How often the level was lost, films and cards counted: these are offered in the first turn alone.</param>
/// <param name="Price">In coins.</param>
/// <param name="Boosters">Put on the board, so many of each.</param>
public sealed record ContinueOffer(int Turn, int Price, int Moves, ImmutableArray<ItemType> Boosters, int BoosterCount);
