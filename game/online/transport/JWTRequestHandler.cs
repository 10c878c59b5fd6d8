namespace Wemble.Online;

/// <summary>
/// Sends requests with the account's access token. If the server answers 401, the token is refreshed once, or the account signs in again,
/// and the request is repeated. A second 401 is returned to the caller.
/// </summary>
public abstract class JWTRequestHandler(string baseURI)
{
    const int Unauthorized = 401, Forbidden = 403;

    public HttpRequestHandler HttpRequestHandler { get; } = new(baseURI);

    /// <summary>Returns the stored tokens. If there are none, the game signs in.</summary>
    protected abstract Task<JWTCredentials?> TryGetCredentials();

    /// <summary>Signs in again. Null if that fails.</summary>
    protected abstract Task<JWTCredentials?> TryGetNewCredentials();

    protected abstract void SetCredentials(JWTCredentials? newCredentials);

    public void SendRequest<TBody>(JWTRequest request, Action<HttpResponse<TBody>>? onSuccess, Action<HttpResponse>? onFail)
        where TBody : class => SendRequestAsync<TBody>(request).Then(onSuccess, onFail);

    public async Task<HttpResponse<TBody>> SendRequestAsync<TBody>(JWTRequest request) where TBody : class
    {
        if (!request.NeedsAccessCredentials) return await HttpRequestHandler.SendRequestAsync<TBody>(request);
        var credentials = await TryGetCredentials();
        if (credentials == null || !credentials.IsValid) return NotSignedIn<TBody>("JWT Credentials were not provided!");
        string usernameBefore = JwtPrefs.SigninInfo.LoadUsername();  // the player may sign in to another account during the request
        var response = await SendWith<TBody>(request, credentials);
        if (response.StatusCode != Unauthorized) return response;
        return await RefreshTokenAndSend<TBody>(request, credentials, usernameBefore);
    }

    async Task<HttpResponse<TBody>> RefreshTokenAndSend<TBody>(JWTRequest request, JWTCredentials credentials, string usernameBefore)
        where TBody : class
    {
        var refreshRequest = new HttpRequest("player/token/refresh/", HttpMethod.Post, new { refresh = credentials.RefreshKey });
        var refresh = await HttpRequestHandler.SendRequestAsync<AccountReply>(refreshRequest);
        if (refresh.StatusCode == Forbidden) return await SignInAndSend<TBody>(request, usernameBefore);
        if (refresh.IsShowingFailure()) return new(refresh.StatusCode, refresh.RawBody) { IsFromServer = refresh.IsFromServer };

        string? newAccessKey = refresh.ParsedBody?.credentials?.access;
        if (newAccessKey == null) return NotSignedIn<TBody>("New JWT Credentials were not provided!");
        string? storedRefreshKey = (await TryGetCredentials())?.RefreshKey;
        if (storedRefreshKey == null) return NotSignedIn<TBody>("New JWT Credentials were not provided!");

        // The player may have changed to another account while we waited. The new account's tokens must not be overwritten with those of
        // the old one.
        var refreshed = credentials with { AccessKey = newAccessKey };
        if (storedRefreshKey == credentials.RefreshKey) SetCredentials(refreshed);
        return await SendWith<TBody>(request, refreshed);
    }

    /// <summary>Called if the server refuses the refresh token too. Signs in again, and repeats the request with the new tokens.</summary>
    /// <param name="usernameBefore">The account that the request was meant for.</param>
    async Task<HttpResponse<TBody>> SignInAndSend<TBody>(JWTRequest request, string usernameBefore) where TBody : class
    {
        Run.Current.Note("Refresh Request Failed. Needing Totally New Credentials");
        var renewed = await TryGetNewCredentials();
        SetCredentials(renewed);  // if it is null, the stored credentials stay

        // A change that was meant for the old account could overwrite the cloud save of the new one, so it isn't sent.
        bool isOtherAccount = JwtPrefs.SigninInfo.LoadUsername() != usernameBefore;
        bool hasCloudSave = GoogleSignInPref.IsSignedIn;  // only players who have signed in to an account have one
        bool isChange = request.Method != HttpMethod.Get;
        if (isOtherAccount && hasCloudSave && isChange) return NotSignedIn<TBody>("Another account has come back.");

        if (renewed == null || !renewed.IsValid) return NotSignedIn<TBody>("New JWT Credentials were not provided!");
        return await SendWith<TBody>(request, renewed);
    }

    Task<HttpResponse<TBody>> SendWith<TBody>(JWTRequest request, JWTCredentials credentials) where TBody : class
    {
        request.Headers["Authorization"] = $"Bearer {credentials.AccessKey}";
        return HttpRequestHandler.SendRequestAsync<TBody>(request);
    }

    static HttpResponse<TBody> NotSignedIn<TBody>(string reason) where TBody : class =>
        new(Unauthorized, reason) { IsFromServer = false };
}
