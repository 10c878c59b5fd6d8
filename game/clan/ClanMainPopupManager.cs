using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>The one way into the teams' dialog. Whatever changes the player's team comes through here again, instead of patching what is shown.</summary>
public sealed class ClanMainPopupManager
{
    Waiting? opening;

    static ClanController Client => ClanController.Current;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <param name="opened">Gets the dialog, if it comes to that.</param>
    public void TryToOpenClanPopup(Action<ClanGamePopup>? opened = null)
    {
        if (opening is { Dialog.IsGone: false }) return;
        ClanPopup.RemoveAll();
        if (ClanContainer.Current.IsClanUnlocked && !GeneralSettingPref.IsUsernameSet()) AskForName();
        else Run.Current.Watch(Open(opened), "opening the teams");
    }

    void AskForName()
    {
        var dialog = Popups.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        dialog.AskForPlayersName(isForced: false);
        dialog.OpenFromClan = true;
        dialog.OnInputFieldChanged(_ => dialog.OnClose = () => TryToOpenClanPopup());
    }

    async Task Open(Action<ClanGamePopup>? opened)
    {
        var waiting = opening = Waiting.Show();
        bool isUnlocked = ClanContainer.Current.IsClanUnlocked;
        var name = isUnlocked ? RequestController.Send(ClanRequests.UpdateProfileName(GeneralSettingPref.GetUsername())) : Nothing();
        var avatar = isUnlocked ? RequestController.Send(ClanRequests.UpdateAvatar(TournamentAvaterConfig.OwnKey)) : Nothing();
        var failure = await name ?? await RefreshModels();
        if (waiting.Dialog.IsGone) return;  // with its scene
        waiting.Dispose();
        if (failure != null)
        {
            ShowNoInternet();
            return;
        }
        var shown = ShowGiftOrDialog(opened);
        if (await avatar != null && !shown.IsGone) ShowNoInternet();
    }

    static Task<ClanFailureResponse?> Nothing() => Task.FromResult<ClanFailureResponse?>(null);

    static async Task<ClanFailureResponse?> RefreshModels() =>
        await ClanContainer.Current.LifeGiving.RefreshMe() ?? await Client.Teams.RefreshMyTeam() ?? await Client.Chat.RefreshMessages();

    static BasePopup ShowGiftOrDialog(Action<ClanGamePopup>? opened)
    {
        ClanJoiningHandler.SettleFounding();
        if (ClanJoiningHandler.OweJoiningReward() is not { } gift) return ShowDialog(opened);
        return GiftUnpackerPopup.Show(gift, () => ShowDialog(dialog => dialog.FirstTab = ClanTabState.ChatTab));
    }

    static ClanGamePopup ShowDialog(Action<ClanGamePopup>? opened)
    {
        ClanPopup.RemoveAll();
        // Who has found the way here, or is in a team already, needs no invitation.
        if (ClanContainer.Current.IsClanUnlocked) ClanPrefs.ShowClanIntroPopupDone = true;
        var dialog = Popups.ShowDialog<ClanGamePopup>(ClanGamePopup.Path);
        opened?.Invoke(dialog);
        return dialog;
    }

    static void ShowNoInternet() => ClanErrorUtilities.OpenErrorConfirmPopup(LocalizationTerms.Clan.Error.NoInternet, isOffline: true);
}
