namespace Wemble.Foundation;

/// <summary>A change of the player's goods, as it is reported.</summary>
/// <param name="IsSource">True: gained; false: spent.</param>
public sealed record ResourceEvent(bool IsSource, string Currency, int Amount, string ItemType, string ItemId);

/// <summary>The gains and expenses of this run. What sends them on listens here; tests ask for the sums.</summary>
public sealed class ResourceJournal : Journal<ResourceEvent>
{
    readonly Dictionary<(bool IsSource, string Currency, string ItemType), int> sums = [];

    /// <summary>One entry for each direction, currency and type of place.</summary>
    public IEnumerable<ResourceEvent> Sums => sums.Select(sum => new ResourceEvent(sum.Key.IsSource, sum.Key.Currency, sum.Value, sum.Key.ItemType, ""));

    public override void Add(ResourceEvent e)
    {
        var kind = (e.IsSource, e.Currency, e.ItemType);
        sums[kind] = sums.GetValueOrDefault(kind) + e.Amount;
        base.Add(e);
    }

    public int Balance(string currency) => Sums.Where(e => e.Currency == currency).Sum(e => e.IsSource ? e.Amount : -e.Amount);
}
