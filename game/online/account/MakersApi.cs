namespace Wemble.Online;

/// <summary>A feature's way to its routes: waits for the start-up, sends with the player's token. Without a server the answer is 503.</summary>
public static class MakersApi
{
    public static Task<HttpResponse<TBody>> Get<TBody>(string path) where TBody : class => Send<TBody>(new(path, HttpMethod.Get));
    public static Task<HttpResponse<TBody>> Post<TBody>(string path, object? body = null) where TBody : class => Send<TBody>(new(path, HttpMethod.Post, body: body));

    public static async Task<HttpResponse<TBody>> Send<TBody>(JWTRequest request) where TBody : class =>
        MainContainer.JwtContainer.IsJwtActive && await JwtUtility.WaitForJwtInitializationAsync()
            ? await MainContainer.WembleServerCommunication!.ServerRequestHandler.SendRequestAsync<TBody>(request)
            : HttpRequestHandler.Offline<TBody>();
}
