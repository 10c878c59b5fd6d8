namespace Wemble.Online;

/// <summary>The game's own requests to the maker's server.</summary>
public sealed class JwtCommunicationManager(JWTRequestHandler handler)
{
    public void DeleteUserFromServer(Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) => Post("player/delete_user/", null, onSuccess, onFail);

    public void SaveStatisticsToServer(int level, Statistics statistics, Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) =>
        Post("player/update/statistics/", new { level, statistics }, onSuccess, onFail);

    /// <summary>Any status but 200 is a failure.</summary>
    public async Task CollectLiveOpsDataFromServer(string eventName, Action<HttpResponse<CollectLiveOpsDataResponseBody>> onSuccess, Action<JwtCommunicationFailureResponse> onFail)
    {
        var response = await handler.SendRequestAsync<CollectLiveOpsDataResponseBody>(new($"event/?event_name={Uri.EscapeDataString(eventName)}", HttpMethod.Get));
        if (response.StatusCode == 200) onSuccess(response);
        else onFail(new(response));
    }

    void Post(string path, object? body, Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) =>
        handler.SendRequest<object>(new(path, HttpMethod.Post, body: body), _ => onSuccess(), failure => onFail(new(failure)));
}
