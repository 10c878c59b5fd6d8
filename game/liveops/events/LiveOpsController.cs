namespace Wemble.LiveOps;

/// <summary>For events with times of their own.</summary>
public interface ILiveOpsController : IService
{
    /// <summary>A request without an answer is made once more.</summary>
    Task<EventAnswer> CollectLiveOpsData(string eventName);
}

public sealed class LiveOpsController : ILiveOpsController
{
    public async Task<EventAnswer> CollectLiveOpsData(string eventName)
    {
        var feed = Run.Current.Get<EventFeed>();
        var answer = await feed.Ask(eventName);
        return answer.Entries == null ? await feed.Ask(eventName) : answer;
    }
}
