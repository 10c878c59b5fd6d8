using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>
/// Opens the teams' dialog. When the player's team changes, for example after joining one, the dialog is opened again here, instead of
/// updating the open one.
/// </summary>
public sealed class ClanMainPopupManager
{
    Waiting? opening;

    static ClanController Client => ClanController.Current;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <param name="opened">Called with the dialog when it is open, unless a dialog for the player's name or a gift comes first.</param>
    public void TryToOpenClanPopup(Action<ClanGamePopup>? opened = null)
    {
        bool isOpeningAlready = opening != null && !opening.Dialog.IsGone;
        if (isOpeningAlready) return;
        ClanPopup.RemoveAll();
        if (ClanContainer.Current.IsClanUnlocked && !GeneralSettingPref.IsUsernameSet()) AskForName();
        else Run.Current.Watch(Open(opened), "opening the teams");
    }

    void AskForName()
    {
        var dialog = Popups.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        dialog.AskForPlayersName(isForced: false);
        dialog.OpenFromClan = true;
        // The teams only open after this dialog if the player has entered a name. Other dialogs that wait open after the teams.
        dialog.OnSaved(_ => Popups.RequestPopupForced(() => TryToOpenClanPopup()));
    }

    async Task Open(Action<ClanGamePopup>? opened)
    {
        var waiting = Waiting.Show();
        opening = waiting;  // while this is shown, further taps on the teams' button do nothing
        var sendingName = NoRequest();
        var sendingAvatar = NoRequest();
        if (ClanContainer.Current.IsClanUnlocked)  // otherwise the player can only look at the teams, and may have no name yet
        {
            sendingName = RequestController.Send(ClanRequests.UpdateProfileName(GeneralSettingPref.GetUsername()));
            sendingAvatar = RequestController.Send(ClanRequests.UpdateAvatar(TournamentAvaterConfig.OwnKey));
        }
        var failure = await sendingName;
        failure ??= await RefreshModels();
        if (waiting.Dialog.IsGone) return;  // the scene has changed meanwhile
        if (failure != null)
        {
            ShowNoInternet();
            waiting.Dispose();
            return;
        }
        ClanJoiningHandler.FinishInterruptedFounding();
        var dialog = ShowGiftOrDialog(opened);
        waiting.Dispose();  // only now: the next dialog in the queue would open at once, below the teams

        // The dialog is open already, because it can be used even if the avatar wasn't sent.
        bool hasAvatarFailed = await sendingAvatar != null;
        if (hasAvatarFailed && !dialog.IsGone) ShowNoInternet();
    }

    /// <summary>Used when no request has to be sent. It ends at once, without a failure.</summary>
    static Task<ClanFailureResponse?> NoRequest() => Task.FromResult<ClanFailureResponse?>(null);

    static async Task<ClanFailureResponse?> RefreshModels() =>
        await ClanContainer.Current.LifeGiving.RefreshMe() ?? await Client.Teams.RefreshMyTeam() ?? await Client.Chat.RefreshMessages();

    static BasePopup ShowGiftOrDialog(Action<ClanGamePopup>? opened)
    {
        bool isMember = Client.Models.MyTeam != null;
        if (isMember) ClanPrefs.ShowClanIntroPopupDone = true;  // the introduction would ask a member to join a team
        var joiningReward = ClanJoiningHandler.OweJoiningReward();
        if (joiningReward == null) return ShowDialog(opened);
        return GiftUnpackerPopup.Show(joiningReward, () => ShowDialog(opened: null));
    }

    static ClanGamePopup ShowDialog(Action<ClanGamePopup>? opened)
    {
        ClanPopup.RemoveAll();
        var dialog = Popups.ShowDialog<ClanGamePopup>(ClanGamePopup.Path);
        opened?.Invoke(dialog);
        return dialog;
    }

    static void ShowNoInternet() => ClanErrorUtilities.OpenErrorConfirmPopup(LocalizationTerms.Clan.Error.NoInternet, isOffline: true);
}
