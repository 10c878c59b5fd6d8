namespace Wemble.Online;

/// <summary>
/// Sends requests to the main server with the tokens of the game's account. The game creates the account itself at the first start, and
/// signs in to it later.
/// </summary>
public sealed class WembleJwtRequestHandler(string baseURL) : JWTRequestHandler(baseURL)
{
    /// <summary>The sign-in or sign-up that is under way. All handlers of a run share it, so that only one runs at a time.</summary>
    sealed class Renewal
    {
        public Task<JWTCredentials?>? InFlight;
    }

    /// <summary>Signs in to the game's account. If the game has none yet, the server creates one.</summary>
    /// <returns>Whether the game is signed in now.</returns>
    public async Task<bool> RefreshCredentials() => await TryGetNewCredentials() != null;

    protected override async Task<JWTCredentials?> TryGetCredentials() =>
        JwtPrefs.Credentials.LoadCredentials() ?? await TryGetNewCredentials();

    protected override Task<JWTCredentials?> TryGetNewCredentials()
    {
        var renewal = Run.Current.Get<Renewal>();
        if (renewal.InFlight is { IsCompleted: false } running) return running;
        var started = JwtPrefs.SigninInfo.HasSigninInfo() ? Signin() : Signup();
        renewal.InFlight = started;
        return started;
    }

    protected override void SetCredentials(JWTCredentials? newCredentials)
    {
        if (newCredentials != null) JwtPrefs.Credentials.SaveCredentials(newCredentials);
    }

    /// <summary>
    /// Signs in with the current account. If the server doesn't know it, the game tries its earlier accounts at this server, and creates a
    /// new one only if the server knows none of them.
    /// </summary>
    async Task<JWTCredentials?> Signin()
    {
        for (int accountsLeft = AccountPrefs.AccountCount; accountsLeft > 0; accountsLeft--)
        {
            string username = JwtPrefs.SigninInfo.LoadUsername();
            string password = JwtPrefs.SigninInfo.LoadPassword();
            int version = BuildInfo.GetDefault().versionCode;
            var response = await Post("player/signin/", new { tavrin_id = username, password, client_version = version });

            // If the player has signed in or out while we waited, this answer isn't for the game's current account.
            if (username != JwtPrefs.SigninInfo.LoadUsername()) return null;

            bool isUnknownAccount = response is { StatusCode: 404, IsFromServer: true };
            if (isUnknownAccount)
            {
                AccountPrefs.SwitchToNextAccount();
                continue;
            }
            var credentials = response.ParsedBody?.ToCredentials();
            // Earlier versions of the game stored the account without its server. The server that accepts the account is the right one.
            if (credentials != null) AccountPrefs.MoveLegacyAccountToThisServer();
            SetCredentials(credentials);
            return credentials;
        }
        return await Signup();
    }

    /// <summary>Creates a new account. Called if the game has no account yet, or if the server doesn't know the old one.</summary>
    async Task<JWTCredentials?> Signup()
    {
        string usernameBefore = JwtPrefs.SigninInfo.LoadUsername();
        var response = await Post("player/signup/", new { device_id = Run.Current.Get<Device>().Id });

        // If the player has signed in or out while we waited, the new account must not replace the game's current one.
        if (usernameBefore != JwtPrefs.SigninInfo.LoadUsername()) return null;

        var reply = response.ParsedBody;
        if (reply != null && reply.HasAccount())
        {
            // If the player was signed in with the old account, a badge in the settings reminds them to sign in again.
            if (GoogleSignInPref.IsSignedIn) NakamaPrefs.SetIconNotif(true);
            AccountPrefs.SetAccountAside();
            reply.SaveAsCurrentAccount();
            GoogleSignInPref.IsSignedIn = false;
            return reply.ToCredentials();
        }
        if (HttpRequestHandler.IsReachable)
        {
            string answer = Masks.ForLog(StoredJson.Write(new { response.StatusCode, response.RawBody }));
            Run.Current.Note($"WembleJWTRequestHandler | Signup Failed. Response: {answer}");
        }
        return null;
    }

    Task<HttpResponse<AccountReply>> Post(string path, object body) =>
        HttpRequestHandler.SendRequestAsync<AccountReply>(new(path, HttpMethod.Post, body));
}
