namespace Wemble.Online;

/// <summary>
/// Sends a feature's requests to the main server, with the account's token. A request waits until the game has connected. If the game
/// can't connect, the response has the status 503.
/// </summary>
public static class MainServer
{
    public static Task<HttpResponse<TBody>> Get<TBody>(string path) where TBody : class => Send<TBody>(new(path, HttpMethod.Get));

    public static Task<HttpResponse<TBody>> Post<TBody>(string path, object? body = null) where TBody : class =>
        Send<TBody>(new(path, HttpMethod.Post, body: body));

    public static async Task<HttpResponse<TBody>> Send<TBody>(JWTRequest request) where TBody : class
    {
        if (!MainContainer.JwtContainer.ConnectsToMainServer) return HttpRequestHandler.Offline<TBody>();
        bool isConnected = await JwtUtility.WaitForJwtInitializationAsync();
        if (!isConnected) return HttpRequestHandler.Offline<TBody>();
        return await MainContainer.WembleServerCommunication!.ServerRequestHandler.SendRequestAsync<TBody>(request);
    }
}
