using Nakama;
using Wemble.Ui;

namespace Wemble.Online;

/// <summary>
/// Manages the player's session at the game server, which runs the rocket tournament. A session is stored, so that the next start of the
/// game can use it again. SAVE: don't change the key names.
/// </summary>
public sealed class NakamaClientManager(Run run)
{
    const string KeySessionId = "nakama_session_id";  // in spite of its name, the session's token is stored here
    const string KeySessionRestore = "nakama_session_restore_token";  // the refresh token. Only read and cleared, never stored
    const string KeySessionPlayer = "nakama_session_player";  // the id of the player that the stored session belongs to
    const string UsernameKey = "rt_username";  // read by the rocket tournament

    internal static readonly string[] SessionKeys = [KeySessionId, KeySessionRestore];

    /// <summary>A session that expires within this time is refreshed.</summary>
    static readonly TimeSpan refreshMargin = TimeSpan.FromMinutes(5);

    IClient? client;
    ISession? session;

    /// <summary>The request for a new or refreshed session.</summary>
    Task authentication = Task.CompletedTask;

    public event Action OnSessionSuccess = () => { };
    public event Action OnSessionFailed = () => { };

    /// <summary>Whether the player's account at the game server is linked to the one that they have signed in with.</summary>
    static bool IsLinked => NakamaPrefs.IsUserLoggedIn() && GoogleAuthPrefs.IsUserSignedIn();

    /// <summary>The refresh token of the linked account. Null if the player hasn't linked an account.</summary>
    static string? StoredRefreshToken => IsLinked ? AccountPrefs.Text(KeySessionRestore) : null;

    /// <summary>Whether a developer has chosen a kind of account that the game doesn't support.</summary>
    static bool HasUnsupportedAuthType => NakamaPrefs.GetAuthType() == AuthType.Google;

    string? IdToken => run.Get<UserGoogleAccountInfo>().IdToken;

    /// <summary>Returns the manager and starts getting a session if there is none. It doesn't wait for the session.</summary>
    public static NakamaClientManager GetClientManager()
    {
        var manager = Run.Current.Get<NakamaClientManager>();
        manager.CreateOrLoadSession();
        return manager;
    }

    public IClient GetClient()
    {
        client ??= CreateClient();
        return client;
    }

    Client CreateClient()
    {
        var config = GetConfig();
        run.Note("RT: Client Created!");

        // The library would refresh sessions by the system's clock, not by the run's. CreateOrLoadSession refreshes them instead.
        const bool autoRefreshSession = false;
        if (config.Host != "") return new(config.HttpType, config.Host, config.Port, config.Key, new WebAdapter(run), autoRefreshSession);

        // If the settings name no game server, the main server is used as the game server.
        var mainServer = ServerAddresses.Root;
        var adapter = new WebAdapter(run, basePath: mainServer.AbsolutePath.TrimEnd('/'));
        return new(mainServer.Scheme, mainServer.Host, mainServer.Port, config.Key, adapter, autoRefreshSession);
    }

    /// <summary>The settings that the server has sent, or those that come with the game if there are none or they can't be read.</summary>
    public NakamaServerConfigModel GetConfig()
    {
        string? json = ABTestRepository.NakamaConfig.Json;
        if (!string.IsNullOrWhiteSpace(json))
        {
            var remoteConfig = RemoteEntry.Parse<NakamaServerConfigModel>(json);
            if (remoteConfig != null)
            {
                NakamaPrefs.SetShouldDeleteWhenLogOut(remoteConfig.shouldDeleteDataWhenLogout);  // only stored: the game doesn't use it
                return remoteConfig;
            }
            RemoteEntry.ReportError("RT: Failed To Load Api Server Config");
        }
        return run.Get<Assets>().Load<NakamaServerConfigModel>("data/Nakama/ServerConfig")!;
    }

    public ISession? GetSession() => session;
    public bool HasSession() => session != null;

    /// <summary>Waits until there is a session that hasn't expired.</summary>
    /// <returns>Null if the server refuses one or can't be reached.</returns>
    public async Task<ISession?> ReadySession()
    {
        CreateOrLoadSession();
        await authentication;
        return session;
    }

    /// <summary>Starts getting a session if there is none, or refreshing it if it expires soon.</summary>
    public void CreateOrLoadSession()
    {
        if (!authentication.IsCompleted) return;
        session ??= LoadStoredSession();
        if (session == null)
        {
            CreateSession();
            return;
        }
        bool expiresSoon = session.HasExpired((run.Clock.Utc + refreshMargin).UtcDateTime);
        if (expiresSoon) StartAuthentication(RefreshOrOpenSession);
    }

    ISession? LoadStoredSession()
    {
        string token = AccountPrefs.Text(KeySessionId);
        if (token == "") return null;

        // If another garden was loaded after the session was stored, the session belongs to another player.
        if (AccountPrefs.Text(KeySessionPlayer) != GeneralSettingPref.GetUserId()) return null;
        try
        {
            var stored = Session.Restore(token, StoredRefreshToken);
            if (stored != null && !stored.HasExpired(run.Clock.Utc.UtcDateTime))
            {
                run.Get<Prefs>().Set(UsernameKey, stored.Username);
                return stored;
            }
        }
        catch (Exception e) { run.Note($"RT: The stored session is damaged: {e.GetType().Name}"); }
        ForgetSession();
        return null;
    }

    /// <param name="userId">Null: the current player.</param>
    public void CreateSession(string? userId = null) => StartAuthentication(() => OpenSession(userId));

    void StartAuthentication(Func<Task<ISession>> getSession)
    {
        authentication = Authenticate(getSession);
        run.Watch(authentication, "the game server's session");
    }

    /// <summary>
    /// Signs in at the game server: with the token of the linked account if there is one, otherwise with the player's id. The e-mail
    /// address isn't used, because others may know it.
    /// </summary>
    /// <param name="userId">Null: the id of this player. Only an option for developers gives an id.</param>
    async Task<ISession> OpenSession(string? userId = null)
    {
        if (IsLinked && HasUnsupportedAuthType)
            return session ?? throw new InvalidOperationException("There is no session to go on with.");
        if (IsLinked && IdToken != null) return await NakamaApi.Auth.AuthWithGoogle(GetClient(), IdToken, createNewAccount: false);
        PlayerIdentity.EnsureExists();
        return await NakamaApi.Auth.AuthWithDeviceId(GetClient(), userId ?? GeneralSettingPref.GetUserId());
    }

    async Task<ISession> RefreshOrOpenSession()
    {
        try
        {
            if (string.IsNullOrEmpty(session!.RefreshToken)) return await OpenSession();
            return await GetClient().SessionRefreshAsync(session);
        }
        catch (ApiResponseException) { return await OpenSession(); }
    }

    async Task Authenticate(Func<Task<ISession>> getSession)
    {
        try { session = await getSession(); }
        catch (Exception e)
        {
            ForgetSession();
            RemoteEntry.ReportError($"RT: Session Failed {e.Message}");
            run.Note($"Session Failed:{e.Message}");
            OnSessionFailed();
            return;
        }
        run.Get<Prefs>().Set(UsernameKey, session.Username);
        AccountPrefs.Set(KeySessionId, session.AuthToken);
        AccountPrefs.Set(KeySessionPlayer, GeneralSettingPref.GetUserId());
        OnSessionSuccess();
    }

    /// <summary>Replaces the session. Called when the server has refused a request with "Auth token invalid".</summary>
    public void ResetSession()
    {
        ForgetSession();
        CreateOrLoadSession();
    }

    public void ForgetSession()
    {
        session = null;
        AccountPrefs.Set(KeySessionId, "");
        AccountPrefs.Set(KeySessionRestore, "");
    }

    /// <summary>Opens a session for a test user. It isn't stored and doesn't replace the player's session.</summary>
    public Task<ISession> CreateCustomSession(string userId) => NakamaApi.Auth.AuthWithCustom(GetClient(), userId, createNewAccount: true);

    /// <summary>Links the player's account at the game server to the one that they have signed in with.</summary>
    /// <param name="onFailed">Called if the server refuses. All other errors are thrown.</param>
    public async Task LinkEmail(Action onSuccess, Action onFailed)
    {
        if (HasUnsupportedAuthType) throw new NotSupportedException("Not Implemented");
        var client = GetClient();
        var currentSession = await ReadySession();
        if (currentSession == null) throw new HttpRequestException("There is no session.");

        // "Google" is the game server's word for the account that the player has signed in with.
        try { await NakamaApi.Auth.LinkGoogle(client, currentSession, IdToken ?? ""); }
        catch (ApiResponseException e)
        {
            run.Note($"Linking Nakama With Email Failed: {NakamaApi.Describe(e)}");
            onFailed();
            return;
        }
        NakamaPrefs.SetUserLogin();
        onSuccess();
    }

    /// <summary>Does nothing and calls no callback, because the cloud save now loads the player's garden on another computer.</summary>
    public void ConnectNakamaAccountWithGoogleAccount(
        UserGoogleAccountInfo userGoogleAccountInfo, Action? onLoadFromServer, Action? onLink, Action? onFailed)
    {
    }

    /// <summary>Closes the top dialog and shows the error instead.</summary>
    public static void ShowError(string text)
    {
        MainContainer.PopupManager.RemoveLastDialog();
        PurchaseFeedback.ShowFailure(text);
    }
}
