namespace Wemble.Foundation;

/// <summary>An event that is reported to an analytics service.</summary>
/// <param name="Service">The name of the service that receives the event.</param>
/// <param name="Detail">A description in one line, for developers who read the journal.</param>
public sealed record GameEvent(string Service, string Name, string Detail = "")
{
    /// <summary>The values that are sent with the event, in this order. Null if only <see cref="Detail"/> is sent.</summary>
    public IReadOnlyList<(string Name, object? Value)>? Values { get; init; }

    public object? this[string name] => Values?.First(value => value.Name == name).Value;
}

/// <summary>
/// The reported events of this run. What the player gains and spends is in <see cref="ResourceJournal"/> instead. The code that sends the
/// reports listens to <see cref="Journal{T}.Added"/>.
/// </summary>
public sealed class EventJournal : Journal<GameEvent>
{
    /// <summary>While true, new events are ignored, because they were already reported.</summary>
    public bool IsSilent { private get; set; }

    public override void Add(GameEvent e)
    {
        if (!IsSilent) base.Add(e);
    }
}
