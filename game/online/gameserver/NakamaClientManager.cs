using Nakama;
using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Owns the client of the game server and the player's session. SAVE: the key names.</summary>
public sealed class NakamaClientManager(Run run)
{
    const string KeySessionId = "nakama_session_id", KeySessionRestore = "nakama_session_restore_token", KeySessionPlayer = "nakama_session_player", UsernameKey = "rt_username";

    internal static readonly string[] SessionKeys = [KeySessionId, KeySessionRestore];

    static readonly TimeSpan refreshAhead = TimeSpan.FromMinutes(5);

    IClient? client;
    ISession? session;
    Task authenticating = Task.CompletedTask;

    public event Action OnSessionSuccess = () => { };
    public event Action OnSessionFailed = () => { };

    /// <summary>Sees to a session, but doesn't wait for it.</summary>
    public static NakamaClientManager GetClientManager()
    {
        var manager = Run.Current.Get<NakamaClientManager>();
        manager.CreateOrLoadSession();
        return manager;
    }

    public IClient GetClient() => client ??= CreateClient();
    public ISession? GetSession() => session;
    public bool HasSession() => session != null;

    /// <summary>A session that is good now: restored, refreshed or made. Null where the server gives none.</summary>
    public async Task<ISession?> ReadySession()
    {
        CreateOrLoadSession();
        await authenticating;
        return session;
    }

    /// <summary>The server's configuration counts as a whole, or not at all.</summary>
    public NakamaServerConfigModel GetConfig()
    {
        if (ABTestRepository.NakamaConfig.Json is { } json && !string.IsNullOrWhiteSpace(json))
        {
            if (RemoteEntry.Parse<NakamaServerConfigModel>(json) is { } remote)
            {
                NakamaPrefs.SetShouldDeleteWhenLogOut(remote.shouldDeleteDataWhenLogout);
                return remote;
            }
            RemoteEntry.ReportError("RT: Failed To Load Api Server Config");
        }
        return run.Get<Assets>().Load<NakamaServerConfigModel>("data/Nakama/ServerConfig")!;
    }

    /// <summary>The library's own refresh goes by the system's clock: ours is in <see cref="CreateOrLoadSession"/>.</summary>
    Client CreateClient()
    {
        var (config, root) = (GetConfig(), ServerAddresses.Root);
        var (scheme, host, port) = config.Host == "" ? (root.Scheme, root.Host, root.Port) : (config.HttpType, config.Host, config.Port);
        run.Note("RT: Client Created!");
        return new(scheme, host, port, config.Key, new WebAdapter(run, config.Host == "" ? root.AbsolutePath.TrimEnd('/') : ""), autoRefreshSession: false);
    }

    public void CreateOrLoadSession()
    {
        if (!authenticating.IsCompleted) return;
        session ??= Restored();
        if (session == null) CreateSession();
        else if (session.HasExpired((run.Clock.Utc + refreshAhead).UtcDateTime)) run.Watch(authenticating = Authenticate(RefreshOrEnter), "the game server's session");
    }

    static bool IsLinked => NakamaPrefs.IsUserLoggedIn() && GoogleAuthPrefs.IsUserSignedIn();
    string? IdToken => run.Get<UserGoogleAccountInfo>().IdToken;

    ISession? Restored()
    {
        // Another garden may have come since, and with it another player.
        if (AccountHere.Text(KeySessionId) is not { Length: > 0 } token || AccountHere.Text(KeySessionPlayer) != GeneralSettingPref.GetUserId()) return null;
        try
        {
            if (Session.Restore(token, IsLinked ? AccountHere.Text(KeySessionRestore) : null) is { } stored && !stored.HasExpired(run.Clock.Utc.UtcDateTime))
            {
                run.Get<Prefs>().Set(UsernameKey, stored.Username);
                return stored;
            }
        }
        catch (Exception e) { run.Note($"RT: The stored session is damaged: {e.GetType().Name}"); }
        Forget();
        return null;
    }

    /// <param name="userId">Null: the player's own.</param>
    public void CreateSession(string? userId = null) => run.Watch(authenticating = Authenticate(() => Enter(userId)), "the game server's session");

    /// <summary>An e-mail address is no secret: a linked account is entered by its id token, and without one by the device.</summary>
    async Task<ISession> Enter(string? userId)
    {
        if (IsLinked && NakamaPrefs.GetAuthType() == AuthType.Google) return session ?? throw new InvalidOperationException("There is no session to go on with.");
        if (IsLinked && IdToken != null) return await NakamaApi.Auth.AuthWithGoogle(GetClient(), IdToken, createNewAccount: false);
        PlayerIdentity.EnsureExists();
        return await NakamaApi.Auth.AuthWithDeviceId(GetClient(), userId ?? GeneralSettingPref.GetUserId());
    }

    async Task<ISession> RefreshOrEnter()
    {
        try { return string.IsNullOrEmpty(session!.RefreshToken) ? await Enter(null) : await GetClient().SessionRefreshAsync(session); }
        catch (ApiResponseException) { return await Enter(null); }
    }

    async Task Authenticate(Func<Task<ISession>> enter)
    {
        try { session = await enter(); }
        catch (Exception e)
        {
            Forget();
            RemoteEntry.ReportError($"RT: Session Failed {e.Message}");
            run.Note($"Session Failed:{e.Message}");
            OnSessionFailed();
            return;
        }
        run.Get<Prefs>().Set(UsernameKey, session.Username);
        AccountHere.Set(KeySessionId, session.AuthToken);
        AccountHere.Set(KeySessionPlayer, GeneralSettingPref.GetUserId());
        OnSessionSuccess();
    }

    /// <summary>For a call that was refused with "Auth token invalid".</summary>
    public void ResetSession()
    {
        Forget();
        CreateOrLoadSession();
    }

    public void Forget()
    {
        session = null;
        AccountHere.Set(KeySessionId, "");
        AccountHere.Set(KeySessionRestore, "");
    }

    /// <summary>Of a test user; it is not kept.</summary>
    public Task<ISession> CreateCustomSession(string userId) => NakamaApi.Auth.AuthWithCustom(GetClient(), userId, createNewAccount: true);

    /// <summary>Links this account to the one that the player has signed in with.</summary>
    public async Task LinkEmail(Action onSuccess, Action onFailed)
    {
        if (NakamaPrefs.GetAuthType() == AuthType.Google) throw new NotSupportedException("Not Implemented");
        try { await NakamaApi.Auth.LinkGoogle(GetClient(), await ReadySession() ?? throw new HttpRequestException("There is no session."), IdToken ?? ""); }
        catch (ApiResponseException e)
        {
            run.Note($"Linking Nakama With Email Failed: {NakamaApi.Describe(e)}");
            onFailed();
            return;
        }
        NakamaPrefs.SetUserLogin();
        onSuccess();
    }

    /// <summary>Asks nothing and calls nobody back: it is the cloud save that brings a garden to another installation.</summary>
    public void ConnectNakamaAccountWithGoogleAccount(UserGoogleAccountInfo userGoogleAccountInfo, Action? onLoadFromServer, Action? onLink, Action? onFailed) { }

    public static void ShowError(string desc)
    {
        MainContainer.PopupManager.RemoveLastDialog();
        PurchaseFeedback.ShowFailure(desc);
    }
}
