using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Draws from a spawn list what falls into the board next. Entries are skipped if the board already has as many of the item as the level
/// allows or still needs. An item that falls in place of another one isn't checked with <see cref="IsAllowed"/>, because the levels were
/// balanced without this check.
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
            if (entry != null && IsAllowed(entry)) return entry;
        }
        return null;
    }

    /// <summary>Picks another item in place of one that the level's target no longer needs.</summary>
    SpawnItemModel? PickReplacement(SpawnList list)
    {
        for (int i = 0; i < MaxDraws; i++)
        {
            var entry = list.Draw(random);
            if (entry != null && !HasEnoughForTarget(entry)) return entry;
        }
        return null;
    }

    /// <summary>Whether this item may fall into the board. It may not if the board already has enough of it.</summary>
    bool IsAllowed(SpawnItemModel entry)
    {
        bool isAtMaximum = entry.hasMax && entry.max > 0 && itemCounts[KindOf(entry), ColourOf(entry)] >= entry.max;
        if (isAtMaximum) return false;

        bool fallsOnlyIfTargetNeedsIt = entry.targetLock;
        if (!fallsOnlyIfTargetNeedsIt) return true;
        int countInAllColours = itemCounts[KindOf(entry)];
        return countInAllColours < targets.GetRemainingTargetCount(KindOf(entry));
    }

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
