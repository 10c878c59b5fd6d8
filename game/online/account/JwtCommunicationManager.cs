namespace Wemble.Online;

/// <summary>The requests to the main server that don't belong to a single feature.</summary>
public sealed class JwtCommunicationManager(JWTRequestHandler handler)
{
    public void DeleteUserFromServer(Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) =>
        Post("player/delete_user/", null, onSuccess, onFail);

    public void SaveStatisticsToServer(
        int level, Statistics statistics, Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) =>
        Post("player/update/statistics/", new { level, statistics }, onSuccess, onFail);

    /// <summary>Asks for the dates and settings of a timed event. Any status other than 200 is a failure.</summary>
    public async Task CollectLiveOpsDataFromServer(
        string eventName, Action<HttpResponse<CollectLiveOpsDataResponseBody>> onSuccess, Action<JwtCommunicationFailureResponse> onFail)
    {
        string path = $"event/?event_name={Uri.EscapeDataString(eventName)}";
        var response = await handler.SendRequestAsync<CollectLiveOpsDataResponseBody>(new(path, HttpMethod.Get));
        if (response.StatusCode == 200) onSuccess(response);
        else onFail(new(response));
    }

    void Post(string path, object? body, Action onSuccess, Action<JwtCommunicationFailureResponse> onFail) =>
        handler.SendRequest<object>(new(path, HttpMethod.Post, body: body), _ => onSuccess(), failure => onFail(new(failure)));
}
