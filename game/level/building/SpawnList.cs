namespace Wemble.Level;

/// <summary>A list of items that can fall into the board. Each entry's percent is its weight in the random draw.</summary>
sealed class SpawnList
{
    readonly SpawnItemModel[] entries;
    readonly int totalWeight;

    /// <param name="given">May come from a server, so it may contain null and weights whose sum is too large for an int.</param>
    public SpawnList(IEnumerable<SpawnItemModel?> given)
    {
        entries = [.. given.OfType<SpawnItemModel>()];
        totalWeight = (int)Math.Clamp(entries.Sum(entry => (long)entry.percent), 0, int.MaxValue);
    }

    /// <returns>Null if there is nothing to draw.</returns>
    public SpawnItemModel? Draw(Random random)
    {
        int drawn = totalWeight > 0 ? random.Next(totalWeight) : 0;
        long sum = 0;
        foreach (var entry in entries)
        {
            sum += entry.percent;
            // Because of >=, the first entry is drawn a little too often, and the last one too rarely: of two entries with 50 percent, the
            // first gets the numbers 0 to 50, the second 51 to 99. Don't correct this, because the levels were balanced with it.
            if (sum >= drawn) return entry;
        }
        return null;
    }
}
