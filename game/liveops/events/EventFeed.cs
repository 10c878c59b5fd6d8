using Wemble.Online;

namespace Wemble.LiveOps;

/// <summary>Asks the server for events. Tests replace it with <c>run.Set</c>.</summary>
public class EventFeed
{
    public virtual async Task<EventAnswer> Ask(string eventName)
    {
        if (!MainContainer.JwtContainer.ConnectsToMainServer) return EventAnswer.SwitchedOff;
        bool isSignedIn = await JwtUtility.WaitForJwtInitializationAsync();
        if (!isSignedIn) return EventAnswer.NoInternet;
        var answer = EventAnswer.NoInternet;
        await MainContainer.JwtCommunicationManager!.CollectLiveOpsDataFromServer(
            eventName,
            onSuccess: reply => answer = new(reply.ParsedBody?.LiveOpsData),
            onFail: _ => { });  // the answer stays NoInternet
        return answer;
    }
}
