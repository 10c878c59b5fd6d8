using System.Text.Json;
using Wemble.Ui;

namespace Wemble.Online;

/// <summary>
/// The cloud save. An account that has a garden on the server replaces this one; any other is linked, and gets this one. The last upload wins.
/// Every flow ends, takes its waiting dialog away, and tells of its failure.
/// </summary>
public sealed class SaveSystemManager : Component
{
    const string SettingsPath = "popups/setting";

    SocialAuthData? socialAuthData;

    static PopupManager Popups => MainContainer.PopupManager;

    protected override void Enabled() => MainContainer.JwtContainer.Connected += SaveUnasked;

    protected override void Paused(bool isPaused)
    {
        if (isPaused) SaveUnasked();
    }

    void SaveUnasked() => Run.Watch(TryToSaveGameInSilence(), "the cloud save");

    public async Task TryToSaveGameInSilence()
    {
        if (Run.Get<Restart>().IsAsked || MainContainer.JwtCommunicationManager == null || !JwtUtility.IsConnected) return;
        Run.Note("Try to save silence");
        if (GoogleSignInPref.IsSignedIn) await SaveGameData();
    }

    public async Task<bool> SaveGameData()
    {
        string payload;
        try { payload = await Marshals().BackupGameData(); }
        catch (Exception e)
        {
            Run.Report(e, "Save Game Failed With Exception");
            return false;
        }
        bool isSaved = (await CloudSaveServerCommunicationManager.SaveToServer(payload)).IsShowingSuccess();
        Run.Note(isSaved ? "Save game success" : "Save game fail");
        return isSaved;
    }

    public DataMarshalManager Marshals()
    {
        var marshals = new DataMarshalManager(MarshallingType.Json);
        foreach (var register in Run.Get<CloudSockets>().Parts.InOrder) register(marshals);
        return marshals;
    }

    public async Task SignIn()
    {
        if (!IsServerThere() || (socialAuthData ??= await AskWho()) is not { } who) return;
        if (await Waiting.For(() => Enter(who)) is { } trouble) ErrorPopup.Show(trouble);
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
    async Task<string?> Enter(SocialAuthData who)
    {
        var known = await CloudSaveServerCommunicationManager.SignInToServerWithSocialAuth(who);
        // The server refuses to link an account that has a garden, so a sign-in that merely failed can't end in an upload over it.
        if (known.StatusCode != 200) return await UpdateEmail(who);
        if (known.ParsedBody is not { } account || !account.HasAccount() || !await LoadGameData(account.Pair()!)) return LocalizationTerms.Fixed.CloudSave.LoadFailed;
        account.Adopt();
        GoogleSignInPref.IsSignedIn = true;
        Run.Note("Load game success");
        Run.Get<Restart>().Ask();
        return null;
    }

    async Task<bool> LoadGameData(JWTCredentials of)
    {
        if ((await CloudSaveServerCommunicationManager.LoadFromServer(of)).ParsedBody?.save_data is not { } payload || payload.Trim() is "" or "{}" or "null") return false;
        try { await Marshals().RestoreGameData(payload); }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException)
        {
            Run.Note($"Exception occured when LoadingGame{e.Message}");
            return false;
        }
        return true;
    }

    async Task<string?> UpdateEmail(SocialAuthData who)
    {
        var link = await CloudSaveServerCommunicationManager.UpdateEmail(who);
        GoogleSignInPref.IsSignedIn = link.IsShowingSuccess();
        if (link.IsShowingFailure())
        {
            socialAuthData = null;
            return link.Refusal ?? LocalizationTerms.SignIn.Failed;
        }
        bool isSaved = await SaveGameData();
        Popups.RemoveAllDialogs();
        Popups.ShowDialog<BasePopup>(SettingsPath);
        return isSaved ? null : LocalizationTerms.SignIn.Failed;
    }

    /// <summary>First the server gets all that the player has won.</summary>
    /// <returns>False: it didn't, and he is still signed in. Who has no account has nowhere to save.</returns>
    public async Task<bool> TryToSignOut()
    {
        MainContainer.OwedRewards.PayLeftOvers();
        if (!GoogleSignInPref.IsSignedIn || !await Waiting.For(SaveGameData)) return false;
        BeginAnew();
        return true;
    }

    public async Task DeleteAccount()
    {
        if (!IsServerThere()) return;
        var deleted = await Waiting.For(() => MakersApi.Post<object>("player/delete_user/"));
        if (deleted.IsShowingSuccess()) BeginAnew();
        else ErrorPopup.Show(deleted.Refusal ?? LocalizationTerms.SignIn.Failed);
    }

    /// <summary>As on a fresh installation, but for what belongs to this machine.</summary>
    public void BeginAnew()
    {
        GardenDataMarshal.Erase();
        PlayerIdentity.Renew();
        AccountHere.Leave();
        Run.Get<Prefs>().EraseCopy();
        Run.Get<Restart>().Ask();
    }

    static bool IsServerThere()
    {
        if (JwtUtility.IsConnected) return true;
        JwtUtility.OpenNoInternetPopupAndReInitializeJwt();
        return false;
    }
}
