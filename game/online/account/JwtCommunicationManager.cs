namespace Wemble.Online;

/// <summary>The requests to the main server that don't belong to a single feature.</summary>
public sealed class JwtCommunicationManager(JWTRequestHandler handler)
{
    /// <summary>Deletes the game's account, and what the contests have stored about the player.</summary>
    public Task<HttpResponse<object>> DeleteUserFromServer()
    {
        var player = new { globalUniqueId = GeneralSettingPref.GetUserId() };
        return handler.SendRequestAsync<object>(new("player/delete_user/", HttpMethod.Post, body: player));
    }

    public void SaveStatisticsToServer(
        int level, Statistics statistics, Action onSuccess, Action<JwtCommunicationFailureResponse> onFail)
    {
        var request = new JWTRequest("player/update/statistics/", HttpMethod.Post, body: new { level, statistics });
        handler.SendRequest<object>(request, _ => onSuccess(), failure => onFail(new(failure)));
    }

    /// <summary>Asks for the dates and settings of a timed event. Any status other than 200 is a failure.</summary>
    public async Task CollectLiveOpsDataFromServer(
        string eventName, Action<HttpResponse<CollectLiveOpsDataResponseBody>> onSuccess, Action<JwtCommunicationFailureResponse> onFail)
    {
        string path = $"event/?event_name={Uri.EscapeDataString(eventName)}";
        var response = await handler.SendRequestAsync<CollectLiveOpsDataResponseBody>(new(path, HttpMethod.Get));
        if (response.StatusCode == 200) onSuccess(response);
        else onFail(new(response));
    }
}
