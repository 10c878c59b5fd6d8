namespace Wemble.Online;

/// <summary>Gets the game its account: by sign-up at first, by sign-in from then on.</summary>
public sealed class WembleJwtRequestHandler(string baseURL) : JWTRequestHandler(baseURL)
{
    /// <summary>All who need a renewal at one time share it, whichever handler they hold.</summary>
    sealed class Renewal
    {
        public Task<JWTCredentials?>? InFlight;
    }

    public async Task<bool> RefreshCredentials() => await TryGetNewCredentials() != null;

    protected override async Task<JWTCredentials?> TryGetCredentials() => JwtPrefs.Credentials.LoadCredentials() ?? await TryGetNewCredentials();

    protected override Task<JWTCredentials?> TryGetNewCredentials()
    {
        var renewal = Run.Current.Get<Renewal>();
        return renewal.InFlight is { IsCompleted: false } running ? running : renewal.InFlight = JwtPrefs.SigninInfo.HasSigninInfo() ? Signin() : Signup();
    }

    protected override void SetCredentials(JWTCredentials? newCredentials)
    {
        if (newCredentials != null) JwtPrefs.Credentials.SaveCredentials(newCredentials);
    }

    /// <summary>With any account that the game has had here: only a server that knows none of them gives it another.</summary>
    async Task<JWTCredentials?> Signin()
    {
        for (int left = AccountHere.Count; left > 0; left--)
        {
            string name = JwtPrefs.SigninInfo.LoadUsername();
            var response = await Post("player/signin/", new { tavrin_id = name, password = JwtPrefs.SigninInfo.LoadPassword(), client_version = BuildInfo.GetDefault().versionCode });
            if (name != JwtPrefs.SigninInfo.LoadUsername()) return null;  // the player has signed in or out meanwhile
            if (response is { StatusCode: 404, IsMadeUp: false })
            {
                AccountHere.SetAside(takesNext: true);
                continue;
            }
            if (response.ParsedBody?.Pair() != null) AccountHere.Confirm();
            SetCredentials(response.ParsedBody?.Pair());
            return response.ParsedBody?.Pair();
        }
        return await Signup();
    }

    async Task<JWTCredentials?> Signup()
    {
        string name = JwtPrefs.SigninInfo.LoadUsername();
        var response = await Post("player/signup/", new { device_id = Run.Current.Get<Device>().Id });
        if (name != JwtPrefs.SigninInfo.LoadUsername()) return null;
        if (response.ParsedBody is { } reply && reply.HasAccount())
        {
            if (GoogleSignInPref.IsSignedIn) NakamaPrefs.SetIconNotif(true);  // the cloud save belonged to the account before
            AccountHere.SetAside();
            reply.Adopt();
            GoogleSignInPref.IsSignedIn = false;
            return reply.Pair();
        }
        if (HttpRequestHandler.IsReachable) Run.Current.Note($"WembleJWTRequestHandler | Signup Failed. Response: {response.StatusCode} {Masks.Over(response.RawBody)}");
        return null;
    }

    Task<HttpResponse<AccountReply>> Post(string path, object body) => HttpRequestHandler.SendRequestAsync<AccountReply>(new(path, HttpMethod.Post, body));
}
