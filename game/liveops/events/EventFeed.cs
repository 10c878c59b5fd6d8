using Wemble.Online;

namespace Wemble.LiveOps;

/// <summary>The one way to the server's events. A test puts its own in the run.</summary>
public class EventFeed
{
    public virtual async Task<EventAnswer> Ask(string eventName)
    {
        if (!MainContainer.JwtContainer.IsJwtActive) return EventAnswer.SwitchedOff;
        var answer = EventAnswer.NoInternet;
        if (await JwtUtility.WaitForJwtInitializationAsync())
            await MainContainer.JwtCommunicationManager!.CollectLiveOpsDataFromServer(eventName, reply => answer = new(reply.ParsedBody?.LiveOpsData), _ => { });
        return answer;
    }
}
