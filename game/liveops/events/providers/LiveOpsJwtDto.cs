using Wemble.Host;

namespace Wemble.LiveOps.Providers;

/// <summary>The server's reply, shared by the providers of one collection: once it has come, none of them asks again.</summary>
public sealed class LiveOpsJwtDto
{
    EventAnswer? answer;

    public bool IsDataReceived => answer?.Entries != null;

    internal async Task<EventAnswer> Fetch(string eventName) => IsDataReceived ? answer! : answer = await Run.Current.Get<EventFeed>().Ask(eventName);
}
