namespace Wemble.Foundation;

/// <summary>Something that happened, as one of the services is told.</summary>
public sealed record GameEvent(string Service, string Name, string Detail = "");

/// <summary>What was reported in this run, beside gains and expenses. What sends it on listens here.</summary>
public sealed class EventJournal
{
    readonly List<GameEvent> events = [];

    public IReadOnlyList<GameEvent> Events => events;
    public event Action<GameEvent> Added = _ => { };

    public void Add(GameEvent e)
    {
        events.Add(e);
        Added(e);
    }
}
