namespace Wemble.Foundation;

/// <summary>Something that happened, as one of the services is told.</summary>
/// <param name="Detail">In one line, for people.</param>
public sealed record GameEvent(string Service, string Name, string Detail = "")
{
    /// <summary>What the service gets with it, in order; null where the line says it all.</summary>
    public IReadOnlyList<(string Name, object? Value)>? Values { get; init; }

    public object? this[string name] => Values?.First(value => value.Name == name).Value;
}

/// <summary>What was reported in this run, beside gains and expenses. What sends it on listens here.</summary>
public sealed class EventJournal : Journal<GameEvent>
{
    /// <summary>What happens now was reported before.</summary>
    public bool IsSilent { private get; set; }

    public override void Add(GameEvent e)
    {
        if (!IsSilent) base.Add(e);
    }
}
