namespace Wemble.Foundation;

/// <summary>A change of the player's goods, as it is reported.</summary>
/// <param name="IsSource">True: gained; false: spent.</param>
public sealed record ResourceEvent(bool IsSource, string Currency, int Amount, string ItemType, string ItemId);

/// <summary>All gains and expenses of this run. What sends them on listens here; tests sum them up.</summary>
public sealed class ResourceJournal
{
    readonly List<ResourceEvent> events = [];

    public IReadOnlyList<ResourceEvent> Events => events;
    public event Action<ResourceEvent> Added = _ => { };

    public void Add(ResourceEvent e)
    {
        events.Add(e);
        Added(e);
    }

    public int Balance(string currency) => events.Where(e => e.Currency == currency).Sum(e => e.IsSource ? e.Amount : -e.Amount);
}
