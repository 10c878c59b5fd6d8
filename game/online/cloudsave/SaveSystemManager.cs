using Wemble.Ui;

namespace Wemble.Online;

/// <summary>
/// The cloud save: one garden with one line of history, which follows its player. What was played here goes to the server; a newer garden that
/// lies there comes here. Only where both have been played since the last exchange, the player is asked which one they keep.
/// </summary>
public sealed class SaveSystemManager : Component
{
    const string SettingsPath = "popups/setting", StampKey = "garden_exchanged", NameKey = "account_name", LeavingKey = "signs_out", LeftKey = "signed_out";  // SAVE: the last four
    const string LinkedElsewhere = "SignIn/LinkedElsewhere";

    // What was played reaches the server within it, also after the server has been away.
    const double SecondsBetweenSaves = 60;

    SocialAuthData? socialAuthData;
    Task lastExchange = Task.CompletedTask;

    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>The garden's stamp when this server last had the same one.</summary>
    static string StampAtExchange { get => AccountHere.Text(StampKey); set => AccountHere.Set(StampKey, value); }
    static bool IsPlayedSinceExchange => GardenStamp.Id != StampAtExchange;

    /// <summary>Lies at the server and is none that the garden here has grown from. Until it is taken or refused nothing is uploaded.</summary>
    public CloudGarden? Newer { get; private set; }

    /// <summary>It is not known yet whether a newer garden lies at the server: it comes best before the map does.</summary>
    public bool IsStillAsking => GoogleSignInPref.IsSignedIn && (JwtUtility.IsConnecting || !lastExchange.IsCompleted);

    protected override void Enabled()
    {
        GardenFormat.MarkAsCurrent();
        if (GardenStamp.Id == "" && MainContainer.MetaInventory.LastLevel > 1) GardenStamp.Renew(isFromOlderVersion: GoogleSignInPref.IsSignedIn);
        MainContainer.JwtContainer.Connected += ExchangeUnasked;
    }

    protected override void Started() => Begin(SaveWhatIsPlayed());

    IEnumerator<Wait> SaveWhatIsPlayed()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenSaves);
            if (GoogleSignInPref.IsSignedIn && IsPlayedSinceExchange) ExchangeUnasked();
        }
    }

    protected override void Paused(bool isPaused) => ExchangeUnasked();
    protected override void Focused(bool now) => ExchangeUnasked();

    void ExchangeUnasked() => Run.Watch(TryToSaveGameInSilence(), "the cloud save");

    public async Task TryToSaveGameInSilence()
    {
        if (Run.Get<Restart>().IsRequested) return;
        if (!JwtUtility.IsConnected && GoogleSignInPref.IsSignedIn) JwtUtility.ConnectAnew();  // tells when it is done
        if (MainContainer.JwtCommunicationManager == null || !JwtUtility.IsConnected) return;
        Run.Note("Try to save silence");
        if (GoogleSignInPref.IsSignedIn) await Exchange();
    }

    /// <summary>One after the other: of two uploads at a time the second would find a garden that it doesn't know.</summary>
    /// <param name="uploadsAnyway">Also what changes by itself, without being played.</param>
    /// <returns>The server holds the garden as it is here.</returns>
    Task<bool> Exchange(bool uploadsAnyway = false)
    {
        var next = ExchangeAfter(lastExchange, uploadsAnyway);
        lastExchange = next;
        return next;
    }

    async Task<bool> ExchangeAfter(Task before, bool uploadsAnyway)
    {
        await before.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        var reply = await CloudSaveServerCommunicationManager.AskForNumber();
        if (reply.ParsedBody is { number: { } number } there)
        {
            if (number > 0 && !await GoesOnFrom(there.StampOrNumber())) return false;
            if (uploadsAnyway || GardenStamp.Id != there.stamp) return await Upload(number);
            StampAtExchange = GardenStamp.Id;  // the reply to its upload may have been lost
            return true;
        }
        bool countsNone = reply.ParsedBody != null || (!reply.IsMadeUp && reply.StatusCode is 404 or 405);
        return countsNone && ((!uploadsAnyway && (!IsPlayedSinceExchange || GardenStamp.IsFromOlderVersion)) || await Upload(0));
    }

    /// <summary>Otherwise it takes note of the other garden.</summary>
    async Task<bool> GoesOnFrom(string stamp)
    {
        if (!GardenStamp.HistoryContains(stamp) && Newer?.Stamp != stamp) Newer = await Load();
        if (Newer is { } other && IsKnownWithoutItsStamp(other)) GardenStamp.AddToHistory(stamp);
        if (!GardenStamp.HistoryContains(stamp)) return false;
        Newer = null;
        return true;
    }

    /// <summary>
    /// Older servers kept no stamps: a garden from there is known by the end of its line. Older versions of the game kept no line: there, who has
    /// come further goes on from the other.
    /// </summary>
    static bool IsKnownWithoutItsStamp(CloudGarden there) => there.Line is { } line ? GardenStamp.HistoryContains(line.Split(' ')[^1])
        : StampAtExchange == "" && MainContainer.MetaInventory.LastLevel >= there.Level;

    async Task<bool> Upload(int basedOn)
    {
        Run.Get<CloudSockets>().BeforeGardenUpload.CallAll();
        if (GardenStamp.Id == "") GardenStamp.Renew();
        string payload, stamp = GardenStamp.Id;
        GardenStamp.AddToHistory(stamp);  // before it leaves: if the reply is lost, the game still knows its own garden
        try { payload = await Marshals().BackupGameData(); }
        catch (Exception e)
        {
            Run.Report(e, "Save Game Failed With Exception");
            return false;
        }
        var reply = await CloudSaveServerCommunicationManager.SaveToServer(payload, basedOn, stamp);
        bool isSaved = reply.IsShowingSuccess();
        if (isSaved) StampAtExchange = stamp;
        else if (reply.RefusalTerm == LinkedElsewhere) GoogleSignInPref.Lose();  // before its first upload came, the player has linked their name to the game at another computer
        Run.Note(isSaved ? "Save game success" : "Save game fail");
        return isSaved;
    }

    static async Task<CloudGarden?> Load(JWTCredentials? of = null) =>
        (await CloudSaveServerCommunicationManager.LoadFromServer(of)).ParsedBody is { } kept ? CloudGarden.Read(kept.save_data, kept.StampOrNumber()) : null;

    public DataMarshalManager Marshals()
    {
        var marshals = new DataMarshalManager(MarshallingType.Json);
        foreach (var register in Run.Get<CloudSockets>().Parts.InOrder) register(marshals);
        return marshals;
    }

    /// <returns>False: there is no newer garden, or the player must say which one they keep.</returns>
    public async Task<bool> TryToTakeNewer() => Newer is { } newer && !newer.IsOfNewerGame && HasNothingToLoseTo(newer) && await Take(newer);

    /// <summary>
    /// That one has grown from the garden here. It isn't enough that nothing was played here since: a server that was restored from a backup holds an
    /// older one. Older versions of the game kept no line.
    /// </summary>
    static bool HasNothingToLoseTo(CloudGarden there) => GardenStamp.Id == "" || (there.Line is { } line ? GardenStamp.IsInHistory(line, GardenStamp.Id)
        : !IsPlayedSinceExchange && there.Level >= MainContainer.MetaInventory.LastLevel);

    /// <summary>The game begins anew with this garden. All of it happens in one frame, so a game that is killed has the one or the other.</summary>
    async Task<bool> Take(CloudGarden garden, AccountReply? account = null, bool thenSignsOut = false)
    {
        Newer = null;
        var own = await new GardenDataMarshal().BackupData();
        try { await Marshals().RestoreGameData(garden.Payload, isOfThisGarden: account == null); }
        catch (Exception e)
        {
            await own.RestoreData(own);  // half of the other may be in its place
            Run.Note($"Exception occured when LoadingGame{e.Message}");
            return false;
        }
        Run.Get<CloudSockets>().OtherGardenDiscarded.CallAll(own.Encrypted.Texts);
        Join(garden, account);
        StampAtExchange = GardenStamp.Id;
        if (thenSignsOut) IsSigningOut = true;
        Run.Get<Prefs>().DamageWasTold();  // what an older copy lacked has come back
        Run.Note("Load game success");
        Run.Get<Restart>().Request();
        return true;
    }

    /// <summary>From now on the garden here goes on from that one, and from all that went before it at other computers.</summary>
    void Join(CloudGarden garden, AccountReply? account)
    {
        account?.Adopt();
        GoogleSignInPref.IsSignedIn = true;
        GardenStamp.AddToHistory($"{garden.Line} {garden.Stamp}");
        Newer = null;
    }

    /// <summary>Both gardens have been played. Closed without an answer, it is asked again at the next start.</summary>
    /// <param name="thenSignsOut">A game that begins anew with the other garden tells it by <see cref="IsSigningOut"/>.</param>
    public Task AskWhichToKeep(bool thenSignsOut = false) => Newer is { } newer ? AskWhichToKeep(newer, thenSignsOut: thenSignsOut) : Task.CompletedTask;

    async Task AskWhichToKeep(CloudGarden there, AccountReply? account = null, bool thenSignsOut = false)
    {
        if (there.IsOfNewerGame)
        {
            ErrorPopup.Show(LocalizationTerms.Gardens.UpdateFirst);
            return;
        }
        if (CloudGarden.Read(await Marshals().BackupGameData()) is not { } here) return;
        var kept = await Popups.ShowDialog<TwoGardensPopup>(TwoGardensPopup.Path).Choose(here, there);
        if (kept == null) socialAuthData = null;  // whoever goes on at this computer is asked for the password
        if (kept == there && !await Take(there, account, thenSignsOut)) ErrorPopup.Show(LocalizationTerms.Fixed.CloudSave.LoadFailed);
        if (kept != here) return;
        Run.Get<CloudSockets>().OtherGardenDiscarded.CallAll(there.Values().Encrypted.Texts);
        Join(there, account);
        // If it fails now, the next exchange does it: the answer is stored.
        await Waiting.For(() => Exchange());
        if (account != null) ShowSettingsAnew();
    }

    /// <summary>As the player typed it when signing in; empty where an earlier version of the game has not kept it.</summary>
    public static string AccountName => AccountHere.Text(NameKey);

    public async Task SignIn()
    {
        if (!IsServerThere() || (socialAuthData ??= await AskWho()) is not { } who) return;
        AccountHere.Set(NameKey, who.UserName());
        var (account, garden, trouble) = await Waiting.For(() => Enter(who));
        if (garden == null)
        {
            if (trouble != null) ErrorPopup.Show(trouble);
        }
        else if (GardenStamp.Id != "" && !GardenStamp.IsInHistory(garden.Line, GardenStamp.Id)) await AskWhichToKeep(garden, account);
        else if (!await Take(garden, account)) ErrorPopup.Show(LocalizationTerms.Fixed.CloudSave.LoadFailed);
    }

    /// <returns>The account with its garden; or none, if this one was linked to it or something went wrong.</returns>
    async Task<(AccountReply? Account, CloudGarden? Garden, string? Trouble)> Enter(SocialAuthData who)
    {
        var known = await CloudSaveServerCommunicationManager.SignInToServerWithSocialAuth(who);
        // The server refuses to link an account that has a garden, so a sign-in that merely failed can't end in an upload over it.
        if (known.StatusCode != 200) return (null, null, await UpdateEmail(who));
        var garden = known.ParsedBody is { } account && account.HasAccount() ? await Load(account.Pair()) : null;
        return garden?.IsOfNewerGame == true ? (null, null, LocalizationTerms.Gardens.UpdateFirst) : (known.ParsedBody, garden, LocalizationTerms.Fixed.CloudSave.LoadFailed);
    }

    async Task<SocialAuthData?> AskWho()
    {
        try { return await Run.Get<SignInService>().SignIn(); }
        catch (SignInException e)
        {
            ErrorPopup.Show(e.TextForThePlayer);
            return null;
        }
    }

    /// <returns>What went wrong, for the player.</returns>
    async Task<string?> UpdateEmail(SocialAuthData who)
    {
        var link = await CloudSaveServerCommunicationManager.UpdateEmail(who);
        GoogleSignInPref.IsSignedIn = link.IsShowingSuccess();
        if (link.IsShowingFailure())
        {
            socialAuthData = null;
            return link.Refusal ?? LocalizationTerms.SignIn.Failed;
        }
        bool isSaved = await Exchange(uploadsAnyway: true);
        ShowSettingsAnew();
        return isSaved ? null : LocalizationTerms.SignIn.Failed;
    }

    static void ShowSettingsAnew()
    {
        Popups.RemoveAllDialogs();
        if (StartGate.CanLoadGame) Popups.ShowDialog<BasePopup>(SettingsPath);
    }

    /// <summary>
    /// The player was about to leave when two gardens were found. What they had paid for in the other one had to come into the one that stays: that has
    /// happened by now.
    /// </summary>
    public static bool IsSigningOut { get => AccountHere.Int(LeavingKey) == 1; set => AccountHere.Set(LeavingKey, value ? 1 : 0); }

    /// <summary>First the server gets all that the player has won, and what they pay for meanwhile.</summary>
    /// <returns>False: it doesn't hold this garden, and the player is still signed in. Who has no account has nowhere to save.</returns>
    public async Task<bool> TryToSignOut()
    {
        if (!GoogleSignInPref.IsSignedIn || !await Waiting.For(HandOver)) return false;
        BeginAnew(isSaved: true);
        return true;
    }

    async Task<bool> HandOver()
    {
        string stamp;
        do
        {
            MainContainer.OwedRewards.PayLeftOvers();
            stamp = GardenStamp.Id;
            if (!await Exchange(uploadsAnyway: true) && (Newer is not { } newer || !HasNothingToLoseTo(newer))) return false;
        }
        while (stamp != GardenStamp.Id);
        return true;
    }

    public async Task DeleteAccount()
    {
        if (!IsServerThere()) return;
        var deleted = await Waiting.For(() => MakersApi.Post<object>("player/delete_user/", new { globalUniqueId = GeneralSettingPref.GetUserId() }));
        if (deleted.IsShowingSuccess()) BeginAnew();
        else ErrorPopup.Show(deleted.Refusal ?? LocalizationTerms.SignIn.Failed);
    }

    /// <summary>The player's garden may wait at the server: one elsewhere, or the game's own after a sign-out.</summary>
    public static bool IsGardenLikelyThere => !Web.IsOwn(ServerAddresses.Root) || AccountHere.Int(LeftKey) == 1;

    /// <summary>As on a fresh installation, but for what belongs to this machine.</summary>
    public void BeginAnew() => BeginAnew(isSaved: false);

    void BeginAnew(bool isSaved)
    {
        Run.Get<CloudSockets>().BeforeGardenErased.CallAll(isSaved);
        GardenDataMarshal.Erase();
        PlayerIdentity.Renew();
        AccountHere.Leave();
        if (isSaved) AccountHere.Set(LeftKey, 1);
        Run.Get<Prefs>().EraseCopy();
        Run.Get<Restart>().Request();
    }

    static bool IsServerThere()
    {
        if (JwtUtility.IsConnected) return true;
        JwtUtility.OpenNoInternetPopupAndReInitializeJwt();
        return false;
    }
}
