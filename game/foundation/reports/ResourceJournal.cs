namespace Wemble.Foundation;

/// <summary>A report that the player has gained or spent something.</summary>
/// <param name="IsSource">True if the player gained it, false if they spent it.</param>
/// <param name="ItemType">The screen on which it happened: a constant of <see cref="AnalyticsSourceSink"/>.</param>
public sealed record ResourceEvent(bool IsSource, string Currency, int Amount, string ItemType, string ItemId);

/// <summary>
/// What the player has gained and spent in this run. The code that sends the reports listens to <see cref="Journal{T}.Added"/>. Tests and
/// simulations use the sums.
/// </summary>
public sealed class ResourceJournal : Journal<ResourceEvent>
{
    readonly Dictionary<(bool IsSource, string Currency, string ItemType), int> sums = [];

    /// <summary>The total amounts: one entry for each combination of direction (gained or spent), currency and item type.</summary>
    public IEnumerable<ResourceEvent> Sums =>
        sums.Select(sum => new ResourceEvent(sum.Key.IsSource, sum.Key.Currency, sum.Value, sum.Key.ItemType, ""));

    public override void Add(ResourceEvent e)
    {
        var kind = (e.IsSource, e.Currency, e.ItemType);
        sums[kind] = sums.GetValueOrDefault(kind) + e.Amount;
        base.Add(e);
    }

    /// <summary>How much of a currency the player has gained in this run, minus what they have spent.</summary>
    public int Balance(string currency) => Sums.Where(e => e.Currency == currency).Sum(e => e.IsSource ? e.Amount : -e.Amount);
}
