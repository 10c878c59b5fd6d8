namespace Wemble.Board;

/// <summary>
/// What causes a hit. UserMatchChain: the player clears the item's group. NeighbourItem: the player clears a group beside the item.
/// ForceToDestructItem: the cork of a bottle flies through the cell.
/// </summary>
public enum HitType
{
    UserMatchChain = 0, NeighbourItem = 1, SpecialItem = 2, SingleItemClick = 3, ReachExitPoint = 4, ForceToDestructItem = 5,
}
