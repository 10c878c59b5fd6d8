namespace Wemble.LiveOps;

/// <summary>
/// Asks the server about an event and its dates. Features that only need to know whether an event is running use
/// <see cref="ILiveOpsDataCollectorController"/>.
/// </summary>
public interface ILiveOpsController : IService
{
    /// <summary>If the server doesn't answer, the request is repeated once.</summary>
    Task<EventAnswer> CollectLiveOpsData(string eventName);
}

public sealed class LiveOpsController : ILiveOpsController
{
    public async Task<EventAnswer> CollectLiveOpsData(string eventName)
    {
        var feed = Run.Current.Get<EventFeed>();
        var answer = await feed.Ask(eventName);
        bool isWithoutAnswer = answer.Entries == null;
        return isWithoutAnswer ? await feed.Ask(eventName) : answer;
    }
}
