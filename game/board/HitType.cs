namespace Wemble.Board;

/// <summary>What causes a hit.</summary>
public enum HitType
{
    UserMatchChain = 0, NeighbourItem = 1, SpecialItem = 2, SingleItemClick = 3, ReachExitPoint = 4, ForceToDestructItem = 5,
}
