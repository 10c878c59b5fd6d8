using Wemble.Board;

namespace Wemble.Level;

/// <summary>Chooses what falls in: a weighted draw that respects caps, and targets that are as good as reached.</summary>
sealed class RefillPick(ItemsInBoard board, LevelTargetManager targets, Random chance)
{
    // Far more than a sound list ever needs. A list that refuses everything must not stop the game.
    const int MostDraws = 1000;

    /// <returns>Null when the list refuses all its entries.</returns>
    public SpawnItemModel? From(SpawnList list)
    {
        for (int i = 0; i < MostDraws; i++)
            if (list.Draw(chance) is { } entry && !IsCapped(entry) && !IsLocked(entry))
                return IsSaturated(entry) ? Unsaturated(list) : entry;
        return null;
    }

    /// <summary>Caps and locks don't count in this second draw: levels are tuned with it.</summary>
    SpawnItemModel? Unsaturated(SpawnList list)
    {
        for (int i = 0; i < MostDraws; i++)
            if (list.Draw(chance) is { } entry && !IsSaturated(entry)) return entry;
        return null;
    }

    bool IsCapped(SpawnItemModel entry) =>
        entry.hasMax && entry.max > 0 && board[KindOf(entry), ColourOf(entry)] >= entry.max;

    bool IsLocked(SpawnItemModel entry) =>
        entry.targetLock && board[KindOf(entry)] >= targets.GetRemainingTargetCount(KindOf(entry));

    bool IsSaturated(SpawnItemModel entry)
    {
        var (kind, colour) = (KindOf(entry), ColourOf(entry));
        return entry.hasMax && targets.HasTargetType(kind, colour)
            && targets.GetRemainingTargetCount(kind, colour) <= board[kind, colour];
    }

    static ItemType KindOf(SpawnItemModel entry) => CoreTypeHelper.CovertSpawnTypeToItemType(entry.Type);
    static MatchType ColourOf(SpawnItemModel entry) => CoreTypeHelper.ConvertToMatchColor(entry.Type);
}
