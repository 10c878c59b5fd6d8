namespace Wemble.Level;

/// <summary>A weighted draw over spawn entries.</summary>
sealed class SpawnList
{
    readonly SpawnItemModel[] entries;
    readonly int total;

    /// <param name="given">As a server sent them perhaps: with gaps, and weights beyond all reason.</param>
    public SpawnList(IEnumerable<SpawnItemModel?> given)
    {
        entries = [.. given.OfType<SpawnItemModel>()];
        total = (int)Math.Clamp(entries.Sum(e => (long)e.percent), 0, int.MaxValue);
    }

    /// <summary>
    /// "At least", not "above": the first entry gets one share more and the last one less. Levels are tuned with it.
    /// </summary>
    public SpawnItemModel? Draw(Random chance)
    {
        int drawn = total > 0 ? chance.Next(total) : 0;
        long sum = 0;
        foreach (var entry in entries)
            if ((sum += entry.percent) >= drawn) return entry;
        return null;
    }
}
