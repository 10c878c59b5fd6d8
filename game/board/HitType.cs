namespace Wemble.Board;

/// <summary>
/// What causes a hit. UserMatchChain: the item is cleared with its group or by a pinwheel. NeighbourItem: a tile beside the item is cleared
/// in this way. ForceToDestructItem: the cork of a bottle flies through the cell.
/// </summary>
public enum HitType
{
    UserMatchChain = 0, NeighbourItem = 1, SpecialItem = 2, SingleItemClick = 3, ReachExitPoint = 4, ForceToDestructItem = 5,
}
