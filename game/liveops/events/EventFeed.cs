namespace Wemble.LiveOps;

/// <summary>The one way to the server's events. A test puts its own in the run.</summary>
public class EventFeed
{
    public virtual Task<EventAnswer> Ask(string eventName) => Task.FromResult(EventAnswer.SwitchedOff);
}
