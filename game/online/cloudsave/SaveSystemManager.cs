using Wemble.Ui;

namespace Wemble.Online;

/// <summary>What has happened when the player wanted to sign out. Their garden must be uploaded first.</summary>
public enum SignOutResult { SignedOut, NotUploaded, AccountHasOtherGarden }

/// <summary>
/// Saves the player's progress, called the garden, to the cloud. The garden is uploaded after the player has played, and a garden from
/// another computer is loaded if it is a later state of the one here. If the player has played on both computers since the last upload,
/// they are asked which garden to keep. <see cref="GardenStamp"/> tells these cases apart.
/// </summary>
public sealed class SaveSystemManager : Component
{
    const string SettingsPath = "popups/setting";
    // SAVE: don't change these keys.
    const string StampKey = "garden_exchanged", NameKey = "account_name", SigningOutKey = "signs_out", SignedOutKey = "signed_out";

    /// <summary>The server refuses an upload with this term if the account's name is already linked to another garden.</summary>
    const string LinkedElsewhereTerm = "SignIn/LinkedElsewhere";

    /// <summary>How often a changed garden is uploaded. After a failure the next upload is tried after the same time.</summary>
    const double SecondsBetweenSaves = 60;

    /// <summary>The account that the player has signed in with since the game started.</summary>
    SocialAuthData? lastSignedIn;

    Task lastSync = Task.CompletedTask;

    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>The stamp that the garden had when it was last the same here and in the cloud.</summary>
    static string LastSyncedStamp { get => AccountPrefs.Text(StampKey); set => AccountPrefs.Set(StampKey, value); }

    static bool IsChangedSinceSync => GardenStamp.Id != LastSyncedStamp;

    /// <summary>
    /// The user name that the player has signed in with. Empty if they did so in an earlier version, which didn't store it.
    /// </summary>
    public static string AccountName => AccountPrefs.Text(NameKey);

    /// <summary>
    /// Stored before a restart: true if the player was signing out when they chose the garden from the cloud. The sign-out continues after
    /// the restart. By then, purchases from the discarded garden have been added to the one that was kept.
    /// </summary>
    public static bool MustSignOutAfterRestart
    {
        get => AccountPrefs.Int(SigningOutKey) == 1;
        set => AccountPrefs.Set(SigningOutKey, value ? 1 : 0);
    }

    /// <summary>
    /// Whether a new player may have a garden in the cloud: the game uses a server on the network, or somebody has signed out here before.
    /// </summary>
    public static bool MayNewPlayerHaveCloudGarden => !Web.IsBuiltIn(ServerAddresses.Root) || AccountPrefs.Int(SignedOutKey) == 1;

    /// <summary>
    /// A garden in the cloud with progress that is missing here. The garden here can have new progress, too. Nothing is uploaded until the
    /// newer garden is loaded or the player has decided against it. Null if there is none.
    /// </summary>
    public CloudGarden? NewerGarden { get; private set; }

    /// <summary>
    /// Whether the game is still asking the server for a newer garden. The splash waits for the answer, because the player should not see
    /// the old garden first.
    /// </summary>
    public bool IsCheckingCloud => GoogleSignInPref.IsSignedIn && (JwtUtility.IsConnecting || !lastSync.IsCompleted);

    protected override void Enabled()
    {
        GardenFormat.MarkAsCurrent();
        AddMissingStamp();
        MainContainer.JwtContainer.Connected += StartSync;
    }

    /// <summary>Gives the garden a stamp, if an older version of the game has saved it without one.</summary>
    static void AddMissingStamp()
    {
        bool lacksStamp = GardenStamp.Id == "" && MainContainer.MetaInventory.LastLevel > 1;  // new players need no stamp yet
        if (!lacksStamp) return;
        bool wasUploaded = GoogleSignInPref.IsSignedIn;  // older versions uploaded the gardens of all players who were signed in
        GardenStamp.Renew(wasUploadedByOlderVersion: wasUploaded);
    }

    protected override void Started() => Begin(SaveRegularly());

    IEnumerator<Wait> SaveRegularly()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenSaves);
            if (GoogleSignInPref.IsSignedIn && IsChangedSinceSync) StartSync();
        }
    }

    protected override void Paused(bool isPaused) => StartSync();
    protected override void Focused(bool isFocused) => StartSync();

    void StartSync() => Run.Watch(TryToSaveGameInSilence(), "the cloud save");

    /// <summary>Syncs the garden with the cloud, without telling the player about a failure.</summary>
    public async Task TryToSaveGameInSilence()
    {
        if (Run.Get<Restart>().IsRequested) return;

        // If the game isn't connected to the server, it tries again. When that succeeds, JwtContainer.Connected calls StartSync.
        if (!JwtUtility.IsConnected && GoogleSignInPref.IsSignedIn) JwtUtility.ReconnectIfFailed();
        if (MainContainer.JwtCommunicationManager == null || !JwtUtility.IsConnected) return;
        Run.Note("Try to save silence");
        if (GoogleSignInPref.IsSignedIn) await Sync();
    }

    /// <summary>
    /// Uploads the garden if it has changed, or finds a <see cref="NewerGarden"/> in the cloud. Syncs run one after the other, because the
    /// server refuses an upload that doesn't know the previous one.
    /// </summary>
    /// <param name="evenIfUnchanged">
    /// Uploads the garden even if its stamp hasn't changed. Some values, such as the hearts, change without being played.
    /// </param>
    /// <returns>True if the cloud has the garden as it is here.</returns>
    Task<bool> Sync(bool evenIfUnchanged = false)
    {
        var sync = SyncAfter(lastSync, evenIfUnchanged);
        lastSync = sync;
        return sync;
    }

    async Task<bool> SyncAfter(Task previousSync, bool evenIfUnchanged)
    {
        // Wait for the previous sync, but ignore its exceptions.
        await previousSync.ConfigureAwait(
            ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);

        var reply = await CloudSaveServerCommunicationManager.AskAboutLastUpload();
        var lastUpload = reply.ParsedBody;
        if (lastUpload?.number is { } uploadCount) return await UploadIfNothingIsLost(lastUpload, uploadCount, evenIfUnchanged);

        // Older servers don't count the uploads, or don't know this request at all.
        bool isOlderServer = lastUpload != null || (reply.IsFromServer && reply.StatusCode is 404 or 405);
        if (!isOlderServer) return false;  // the request has failed
        return await UploadToOlderServer(evenIfUnchanged);
    }

    /// <summary>Uploads the garden if it has changed. Older servers don't tell which garden they have, so none is compared.</summary>
    /// <returns>True if the cloud has the garden as it is here.</returns>
    async Task<bool> UploadToOlderServer(bool evenIfUnchanged)
    {
        bool isUploadNeeded = evenIfUnchanged || (IsChangedSinceSync && !GardenStamp.WasUploadedByOlderVersion);
        return !isUploadNeeded || await Upload(knownUploads: 0);
    }

    /// <summary>Uploads the garden if it has changed, unless the cloud has progress that is missing here.</summary>
    /// <param name="uploadCount">How many times a garden was uploaded to this account. 0: the cloud has none.</param>
    /// <returns>True if the cloud has the garden as it is here.</returns>
    async Task<bool> UploadIfNothingIsLost(
        CloudSaveServerCommunicationManager.StoredGarden lastUpload, int uploadCount, bool evenIfUnchanged)
    {
        bool mayUpload = uploadCount == 0 || await CheckNothingIsLost(lastUpload);
        if (!mayUpload) return false;

        bool isCloudUpToDate = lastUpload.stamp == GardenStamp.Id;
        if (evenIfUnchanged || !isCloudUpToDate) return await Upload(uploadCount);
        LastSyncedStamp = GardenStamp.Id;
        return true;
    }

    /// <summary>
    /// Checks whether the cloud has progress that an upload would lose. If the cloud has such progress, its garden becomes the
    /// <see cref="NewerGarden"/>.
    /// </summary>
    /// <returns>True if the cloud's garden is an earlier state of the one here, or the same.</returns>
    async Task<bool> CheckNothingIsLost(CloudSaveServerCommunicationManager.StoredGarden lastUpload)
    {
        string cloudStamp = lastUpload.GetStamp();
        bool isKnownState = GardenStamp.HistoryContains(cloudStamp);  // an earlier state of the garden here, or the same
        if (!isKnownState)
        {
            // The cloud's garden can still be an earlier state. If a garden was uploaded without a stamp, GetStamp() returns the number of
            // the upload, for example "#5", and the history here doesn't have that number. So load the cloud's garden and compare.
            var cloudGarden = await LoadOnce(cloudStamp);
            if (cloudGarden == null || !IsEarlierState(cloudGarden))
            {
                NewerGarden = cloudGarden;  // null if loading has failed
                return false;
            }
            GardenStamp.AddToHistory(cloudStamp);  // so that it needn't be loaded again
        }
        NewerGarden = null;
        return true;
    }

    /// <summary>Loads the cloud's garden, which has this stamp. If it was loaded before, it isn't loaded again.</summary>
    async Task<CloudGarden?> LoadOnce(string cloudStamp)
    {
        bool isAlreadyLoaded = NewerGarden?.Stamp == cloudStamp;
        return isAlreadyLoaded ? NewerGarden : await Load();
    }

    /// <summary>Whether the cloud's garden is an earlier state of the one here, so that nothing is lost when it is replaced.</summary>
    static bool IsEarlierState(CloudGarden cloudGarden)
    {
        if (cloudGarden.History == null) return WasUploadedBeforeUpdate(cloudGarden);  // older versions of the game kept no history
        string stampOfCloudGarden = cloudGarden.History.Split(' ')[^1];  // each upload adds the garden's stamp at the end
        return GardenStamp.HistoryContains(stampOfCloudGarden);
    }

    /// <summary>
    /// Whether the cloud's garden was probably uploaded from this computer, before the game was updated. Otherwise an older version of the
    /// game has uploaded it from another computer.
    /// </summary>
    static bool WasUploadedBeforeUpdate(CloudGarden cloudGarden)
    {
        bool isFirstSyncSinceUpdate = LastSyncedStamp == "";
        return isFirstSyncSinceUpdate && MainContainer.MetaInventory.LastLevel >= cloudGarden.Level;
    }

    /// <param name="knownUploads">How many uploads the game knows of. If the server has more, it refuses this one.</param>
    async Task<bool> Upload(int knownUploads)
    {
        Run.Get<CloudSockets>().BeforeGardenUpload.CallAll();
        if (GardenStamp.Id == "") GardenStamp.Renew();

        // The stamp is added before the upload: if the reply is lost, the game must still recognise its own garden in the cloud.
        string stamp = GardenStamp.Id;
        GardenStamp.AddToHistory(stamp);
        string payload;
        try { payload = await Marshals().BackupGameData(); }
        catch (Exception e)
        {
            Run.Report(e, "Save Game Failed With Exception");
            return false;
        }

        var reply = await CloudSaveServerCommunicationManager.SaveToServer(payload, knownUploads, stamp);
        bool isSaved = reply.IsShowingSuccess();
        if (isSaved) LastSyncedStamp = stamp;

        bool isAccountLinkedToOtherGarden = !isSaved && reply.RefusalTerm == LinkedElsewhereTerm;
        if (isAccountLinkedToOtherGarden) GoogleSignInPref.Disconnect();

        Run.Note(isSaved ? "Save game success" : "Save game fail");
        return isSaved;
    }

    /// <param name="account">The account whose garden is loaded. Null: the game's current account.</param>
    static async Task<CloudGarden?> Load(JWTCredentials? account = null)
    {
        var reply = await CloudSaveServerCommunicationManager.LoadFromServer(account);
        var lastUpload = reply.ParsedBody;
        return lastUpload == null ? null : CloudGarden.Read(lastUpload.save_data, lastUpload.GetStamp());
    }

    /// <summary>Everything that features add to the cloud save, ready to be backed up or restored.</summary>
    public DataMarshalManager Marshals()
    {
        var marshals = new DataMarshalManager(MarshallingType.Json);
        foreach (var register in Run.Get<CloudSockets>().Parts.InOrder) register(marshals);
        return marshals;
    }

    /// <summary>Loads the <see cref="NewerGarden"/> if it has all progress of the garden here.</summary>
    /// <returns>False if the garden here stays.</returns>
    public async Task<bool> TryToLoadNewerGarden()
    {
        if (NewerGarden == null || NewerGarden.IsOfNewerGame || !HasAllLocalProgress(NewerGarden)) return false;
        return await ReplaceGarden(NewerGarden);
    }

    /// <summary>
    /// Whether the cloud's garden has all progress of the garden here, so that nothing is lost when it is loaded. It isn't enough that the
    /// player hasn't played here since the last upload: a server that was restored from a backup has an earlier state.
    /// </summary>
    static bool HasAllLocalProgress(CloudGarden cloudGarden)
    {
        if (GardenStamp.Id == "") return true;  // nothing was played here
        if (cloudGarden.History != null) return GardenStamp.IsInHistory(cloudGarden.History, GardenStamp.Id);

        // Older versions of the game kept no history.
        return !IsChangedSinceSync && cloudGarden.Level >= MainContainer.MetaInventory.LastLevel;
    }

    /// <summary>Replaces the garden here with the one from the cloud, and restarts the game.</summary>
    /// <param name="newAccount">The account of the cloud's garden. Null: the game's current account.</param>
    /// <param name="signOutAfterRestart">Whether the game signs out after the restart.</param>
    /// <returns>False after an error. The old garden stays then.</returns>
    async Task<bool> ReplaceGarden(CloudGarden cloudGarden, AccountReply? newAccount = null, bool signOutAfterRestart = false)
    {
        NewerGarden = null;  // from now on, no garden in the cloud waits to be loaded
        var oldGarden = await new GardenDataMarshal().BackupData();

        // Gardens from older versions of the game lack some values. Those keep their current value, unless the account changes.
        bool isSameAccount = newAccount == null;
        try { await Marshals().RestoreGameData(cloudGarden.Payload, keepMissingValues: isSameAccount); }
        catch (Exception e)
        {
            await new GardenDataMarshal().RestoreData(oldGarden);
            Run.Note($"Exception occured when LoadingGame{e.Message}");
            return false;
        }
        AddMissingPaidGoodsFrom(oldGarden);  // the player keeps everything they have paid for, even if the account changes
        newAccount?.SaveAsCurrentAccount();
        GoogleSignInPref.IsSignedIn = true;  // the player now uses the account of the cloud's garden
        ContinueHistoryOf(cloudGarden);  // lets the next upload replace the cloud's garden
        LastSyncedStamp = GardenStamp.Id;  // the garden is now the same here and in the cloud
        if (signOutAfterRestart) MustSignOutAfterRestart = true;

        Run.Get<Prefs>().ForgetDamage();  // if the save here was damaged, it is repaired now
        Run.Note("Load game success");
        Run.Get<Restart>().Request();
        return true;
    }

    /// <summary>
    /// If the player has paid for goods that only the discarded garden has, the shop adds them to the garden that the player keeps.
    /// </summary>
    void AddMissingPaidGoodsFrom(GardenDataMarshal discardedGarden) =>
        Run.Get<CloudSockets>().OtherGardenDiscarded.CallAll(discardedGarden.Encrypted.Texts);

    /// <summary>Makes the cloud's garden an earlier state of the one here, so that the next upload may replace it.</summary>
    void ContinueHistoryOf(CloudGarden cloudGarden)
    {
        GardenStamp.AddToHistory($"{cloudGarden.History} {cloudGarden.Stamp}");
        NewerGarden = null;
    }

    /// <summary>
    /// Asks the player whether to keep the garden here or <see cref="NewerGarden"/>. If they close the question, it is asked again at the
    /// next start.
    /// </summary>
    /// <param name="signOutAfterRestart">
    /// If the player chooses the other garden, the game restarts with it. True: the game signs out after this restart.
    /// </param>
    public Task AskWhichToKeep(bool signOutAfterRestart = false) =>
        NewerGarden == null ? Task.CompletedTask : AskWhichToKeep(NewerGarden, signOutAfterRestart: signOutAfterRestart);

    async Task AskWhichToKeep(CloudGarden cloudGarden, AccountReply? newAccount = null, bool signOutAfterRestart = false)
    {
        if (cloudGarden.IsOfNewerGame)
        {
            ErrorPopup.Show(LocalizationTerms.Gardens.UpdateFirst);
            return;
        }
        string dataOfGardenHere = await Marshals().BackupGameData();
        var gardenHere = CloudGarden.Read(dataOfGardenHere);
        if (gardenHere == null) return;
        var kept = await Popups.ShowDialog<TwoGardensPopup>(TwoGardensPopup.Path).Choose(gardenHere, cloudGarden);
        if (kept == null)
        {
            // The player has closed the question, and can choose another account at the next sign-in.
            lastSignedIn = null;
        }
        else if (kept == cloudGarden)
        {
            bool isLoaded = await ReplaceGarden(cloudGarden, newAccount, signOutAfterRestart);
            if (!isLoaded) ErrorPopup.Show(LocalizationTerms.Fixed.CloudSave.LoadFailed);
        }
        else await KeepGardenHere(cloudGarden, newAccount);
    }

    /// <summary>Uploads the garden here in place of the one in the cloud.</summary>
    /// <param name="newAccount">Null if the player's account stays the same.</param>
    async Task KeepGardenHere(CloudGarden cloudGarden, AccountReply? newAccount)
    {
        AddMissingPaidGoodsFrom(cloudGarden.ReadValues());
        newAccount?.SaveAsCurrentAccount();
        GoogleSignInPref.IsSignedIn = true;
        ContinueHistoryOf(cloudGarden);  // otherwise the upload wouldn't replace it
        await Waiting.For(() => Sync());
        if (newAccount != null) ReopenSettings();  // they show the player's account
    }

    /// <summary>
    /// Signs the player in, and loads the garden of their account from the cloud. If this device has another garden, the player chooses
    /// which one to keep. If the account is new, the garden here is linked to it and uploaded.
    /// </summary>
    public async Task SignIn()
    {
        if (!IsConnectedOrShowError()) return;

        // If the garden can't be loaded, the next attempt uses the same account without asking the player again.
        lastSignedIn ??= await AskForAccount();
        var signedIn = lastSignedIn;
        if (signedIn == null) return;
        AccountPrefs.Set(NameKey, signedIn.UserName());

        var (account, cloudGarden, error) = await Waiting.For(() => LoadOrLink(signedIn));
        if (error != null)
        {
            ErrorPopup.Show(error);
            return;
        }
        if (cloudGarden == null) return;  // the account is new, and LoadOrLink has linked the garden here to it

        // If the garden here is an earlier state of the cloud's garden, it is replaced without a question.
        bool isEarlierState = GardenStamp.IsInHistory(cloudGarden.History, GardenStamp.Id);
        bool hasOtherGardenHere = GardenStamp.Id != "" && !isEarlierState;
        if (hasOtherGardenHere)
        {
            await AskWhichToKeep(cloudGarden, account);
            return;
        }
        bool isLoaded = await ReplaceGarden(cloudGarden, account);
        if (!isLoaded) ErrorPopup.Show(LocalizationTerms.Fixed.CloudSave.LoadFailed);
    }

    /// <summary>
    /// Loads the garden of the player's account. If the server doesn't know the account, the garden here is linked to it.
    /// </summary>
    /// <returns>
    /// Either the account and its garden, or the error for the player. All three are null if the garden here was linked.
    /// </returns>
    async Task<(AccountReply? Account, CloudGarden? Garden, string? Error)> LoadOrLink(SocialAuthData signedIn)
    {
        var reply = await CloudSaveServerCommunicationManager.SignInToServerWithSocialAuth(signedIn);

        bool isAccountFound = reply.StatusCode == 200;
        if (!isAccountFound) return (null, null, await LinkGardenTo(signedIn));  // if the server can't be reached, linking fails too

        var account = reply.ParsedBody;
        if (account == null || !account.HasAccount()) return (null, null, LocalizationTerms.Fixed.CloudSave.LoadFailed);
        var garden = await Load(account.ToCredentials());
        if (garden == null) return (null, null, LocalizationTerms.Fixed.CloudSave.LoadFailed);
        if (garden.IsOfNewerGame) return (null, null, LocalizationTerms.Gardens.UpdateFirst);
        return (account, garden, null);
    }

    async Task<SocialAuthData?> AskForAccount()
    {
        try { return await Run.Get<SignInService>().SignIn(); }
        catch (SignInException e)
        {
            ErrorPopup.Show(e.TextForThePlayer);
            return null;
        }
    }

    /// <summary>Links the garden here to the player's account, and uploads it.</summary>
    /// <returns>The error for the player, or null.</returns>
    async Task<string?> LinkGardenTo(SocialAuthData signedIn)
    {
        var reply = await CloudSaveServerCommunicationManager.UpdateEmail(signedIn);
        bool isLinked = reply.IsShowingSuccess();
        GoogleSignInPref.IsSignedIn = isLinked;
        if (!isLinked)
        {
            lastSignedIn = null;  // the next attempt asks for the account again
            return reply.Refusal ?? LocalizationTerms.SignIn.Failed;
        }
        bool isSaved = await Sync(evenIfUnchanged: true);
        ReopenSettings();
        return isSaved ? null : LocalizationTerms.SignIn.Failed;  // the account is linked, but the garden isn't in the cloud yet
    }

    /// <summary>Closes all dialogs and opens the settings again, so that they show the new account.</summary>
    static void ReopenSettings()
    {
        Popups.RemoveAllDialogs();
        if (StartGate.CanLoadGame) Popups.ShowDialog<BasePopup>(SettingsPath);
    }

    /// <summary>Uploads the garden, and then signs out and begins a new game. If the upload fails, the player keeps the garden.</summary>
    public async Task<SignOutResult> TryToSignOut()
    {
        if (!GoogleSignInPref.IsSignedIn) return SignOutResult.NotUploaded;
        bool isInCloud = await Waiting.For(PayRewardsAndUpload);
        if (isInCloud)
        {
            BeginAnew(isSaved: true);
            return SignOutResult.SignedOut;
        }

        // If the account has another garden, the server has refused the upload, and the game has disconnected from the account.
        bool isStillConnected = GoogleSignInPref.IsSignedIn;
        return isStillConnected ? SignOutResult.NotUploaded : SignOutResult.AccountHasOtherGarden;
    }

    /// <summary>Gives the player all rewards that they are still owed, and uploads the garden.</summary>
    /// <returns>True if the cloud has all progress of the garden here, so that the player can sign out.</returns>
    async Task<bool> PayRewardsAndUpload()
    {
        // If the garden changes during the upload, for example by a purchase, it is uploaded again.
        string uploadedStamp;
        do
        {
            MainContainer.OwedRewards.PayLeftOvers();
            uploadedStamp = GardenStamp.Id;
            bool isSaved = await Sync(evenIfUnchanged: true);
            // Sync doesn't replace a newer garden in the cloud, for example one that the player has continued on another computer.
            bool isProgressInCloud = isSaved || (NewerGarden != null && HasAllLocalProgress(NewerGarden));
            if (!isProgressInCloud) return false;
        }
        while (uploadedStamp != GardenStamp.Id);
        return true;
    }

    public async Task DeleteAccount()
    {
        if (!IsConnectedOrShowError()) return;
        var reply = await Waiting.For(MainContainer.JwtCommunicationManager!.DeleteUserFromServer);
        if (reply.IsShowingSuccess()) BeginAnew();
        else ErrorPopup.Show(reply.Refusal ?? LocalizationTerms.SignIn.Failed);
    }

    /// <summary>
    /// Deletes the garden and the account from this computer, and restarts with a new game. Values that belong to the computer stay, see
    /// <see cref="CloudSockets.ExcludeFromCloudSave"/>.
    /// </summary>
    public void BeginAnew() => BeginAnew(isSaved: false);

    /// <param name="isSaved">Whether the cloud has the garden.</param>
    void BeginAnew(bool isSaved)
    {
        Run.Get<CloudSockets>().BeforeGardenErased.CallAll(isSaved);
        GardenDataMarshal.Erase();
        PlayerIdentity.Renew();
        AccountPrefs.DeleteAccountsOfThisServer();
        if (isSaved) AccountPrefs.Set(SignedOutKey, 1);  // so that the splash offers to sign in again
        Run.Get<Prefs>().EraseCopy();  // the backup copy still has the old garden
        Run.Get<Restart>().Request();
    }

    static bool IsConnectedOrShowError()
    {
        if (JwtUtility.IsConnected) return true;
        JwtUtility.OpenNoInternetPopupAndReInitializeJwt();
        return false;
    }
}
