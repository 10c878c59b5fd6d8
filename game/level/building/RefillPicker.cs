using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Draws from a spawn list what falls into the board next. Entries are skipped if the board already has as many of the item as the level
/// allows or still needs.
/// </summary>
sealed class RefillPicker(ItemsInBoard itemCounts, LevelTargetManager targets, Random random)
{
    // A normal list needs only a few draws. The limit keeps the game from hanging if all entries are skipped.
    const int MaxDraws = 1000;

    /// <summary>Picks the next item that falls into the board.</summary>
    /// <returns>Null if no item may fall.</returns>
    public SpawnItemModel? Pick(SpawnList list)
    {
        var item = PickAllowed(list);
        if (item == null) return null;

        // If the board already has all of this item that the player must still collect, another item falls instead.
        return HasEnoughForTarget(item) ? PickReplacement(list) : item;
    }

    SpawnItemModel? PickAllowed(SpawnList list)
    {
        for (int i = 0; i < MaxDraws; i++)
        {
            var entry = list.Draw(random);
            if (entry != null && !IsAtMaximum(entry) && !IsLockedByTarget(entry)) return entry;
        }
        return null;
    }

    /// <summary>
    /// Picks another item in place of one that the level's target no longer needs. <see cref="IsAtMaximum"/> and
    /// <see cref="IsLockedByTarget"/> don't limit the replacement, because the levels were balanced without these limits.
    /// </summary>
    SpawnItemModel? PickReplacement(SpawnList list)
    {
        for (int i = 0; i < MaxDraws; i++)
        {
            var entry = list.Draw(random);
            if (entry != null && !HasEnoughForTarget(entry)) return entry;
        }
        return null;
    }

    /// <summary>Whether the board has as many of this item as the entry allows.</summary>
    bool IsAtMaximum(SpawnItemModel entry) =>
        entry.hasMax && entry.max > 0 && itemCounts[KindOf(entry), ColourOf(entry)] >= entry.max;

    /// <summary>
    /// Whether the entry may only fall in while its target needs more items, and the board has enough of them. Counts all colours.
    /// </summary>
    bool IsLockedByTarget(SpawnItemModel entry) =>
        entry.targetLock && itemCounts[KindOf(entry)] >= targets.GetRemainingTargetCount(KindOf(entry));

    /// <summary>Whether the entry has a maximum, its item is a target, and the board has enough of the item to reach the target.</summary>
    bool HasEnoughForTarget(SpawnItemModel entry)
    {
        var kind = KindOf(entry);
        var colour = ColourOf(entry);
        return entry.hasMax && targets.HasTargetType(kind, colour)
            && targets.GetRemainingTargetCount(kind, colour) <= itemCounts[kind, colour];
    }

    static ItemType KindOf(SpawnItemModel entry) => CoreTypeHelper.CovertSpawnTypeToItemType(entry.Type);
    static MatchType ColourOf(SpawnItemModel entry) => CoreTypeHelper.ConvertToMatchColor(entry.Type);
}
