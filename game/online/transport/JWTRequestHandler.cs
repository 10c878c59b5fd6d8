namespace Wemble.Online;

/// <summary>Sends with the bearer token. A request gets one refresh and one renewal; after those its 401 is the answer.</summary>
public abstract class JWTRequestHandler(string baseURI)
{
    const int Unauthorized = 401, Forbidden = 403;

    public HttpRequestHandler HttpRequestHandler { get; } = new(baseURI);

    protected abstract Task<JWTCredentials?> TryGetCredentials();
    protected abstract Task<JWTCredentials?> TryGetNewCredentials();
    protected abstract void SetCredentials(JWTCredentials? newCredentials);

    public void SendRequest<TBody>(JWTRequest request, Action<HttpResponse<TBody>>? onSuccess, Action<HttpResponse>? onFail) where TBody : class =>
        SendRequestAsync<TBody>(request).Then(onSuccess, onFail);

    public async Task<HttpResponse<TBody>> SendRequestAsync<TBody>(JWTRequest request) where TBody : class
    {
        if (!request.NeedsAccessCredentials) return await HttpRequestHandler.SendRequestAsync<TBody>(request);
        if (await TryGetCredentials() is not { IsValid: true } credentials) return Without<TBody>("JWT Credentials were not provided!");
        string account = JwtPrefs.SigninInfo.LoadUsername();
        var response = await SendWith<TBody>(request, credentials);
        return response.StatusCode == Unauthorized ? await RefreshAndSend<TBody>(request, credentials, account) : response;
    }

    async Task<HttpResponse<TBody>> RefreshAndSend<TBody>(JWTRequest request, JWTCredentials credentials, string account) where TBody : class
    {
        var refresh = await HttpRequestHandler.SendRequestAsync<AccountReply>(new("player/token/refresh/", HttpMethod.Post, new { refresh = credentials.RefreshKey }));
        if (refresh.StatusCode == Forbidden) return await RenewAndSend<TBody>(request, account);
        if (refresh.IsShowingFailure()) return new(refresh.StatusCode, refresh.RawBody) { IsMadeUp = refresh.IsMadeUp };
        // Another account may have been taken meanwhile: the old one's tokens must not come back.
        if (refresh.ParsedBody?.credentials?.access is not { } access || (await TryGetCredentials())?.RefreshKey is not { } held) return Without<TBody>("New JWT Credentials were not provided!");
        if (held == credentials.RefreshKey) SetCredentials(credentials with { AccessKey = access });
        return await SendWith<TBody>(request, credentials with { AccessKey = access });
    }

    async Task<HttpResponse<TBody>> RenewAndSend<TBody>(JWTRequest request, string account) where TBody : class
    {
        Run.Current.Note("Refresh Request Failed. Needing Totally New Credentials");
        var renewed = await TryGetNewCredentials();
        SetCredentials(renewed);
        // Another account with a garden has come back: what was meant for this one, its deletion above all, isn't done to that.
        if (request.Method != HttpMethod.Get && GoogleSignInPref.IsSignedIn && JwtPrefs.SigninInfo.LoadUsername() != account) return Without<TBody>("Another account has come back.");
        return renewed is { IsValid: true } ? await SendWith<TBody>(request, renewed) : Without<TBody>("New JWT Credentials were not provided!");
    }

    Task<HttpResponse<TBody>> SendWith<TBody>(JWTRequest request, JWTCredentials credentials) where TBody : class
    {
        request.Headers["Authorization"] = $"Bearer {credentials.AccessKey}";
        return HttpRequestHandler.SendRequestAsync<TBody>(request);
    }

    static HttpResponse<TBody> Without<TBody>(string why) where TBody : class => new(Unauthorized, why) { IsMadeUp = true };
}
