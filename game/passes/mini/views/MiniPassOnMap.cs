using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// Runs while the map is open. Ends the mini pass when its time is up, and opens its first and its last dialog when no other dialog or
/// scene is open.
/// </summary>
sealed class MiniPassOnMap(MiniSeasonPassContainer pass) : Component
{
    protected override void Frame()
    {
        bool isEndingNow = pass.IsOver && pass.IsCurrentlyActivated;
        if (isEndingNow) ClosePassDialogs();  // they would delay the dialog with the remaining gifts
        pass.Tick();  // ends the pass if its time is up

        bool isIntroDue = pass.IsCurrentlyActivated && !pass.Progress.isIntroShown;  // the intro dialog sets isIntroShown
        if (!pass.IsClaimPopupDue && !isIntroDue) return;
        if (!MetaContainer.MetaStateModel.IsMapFree) return;
        var greeting = pass.IsClaimPopupDue ? PopupName.MiniSeasonPassClaimPopup : PopupName.MiniSeasonPassIntroPopup;
        pass.IsClaimPopupDue = false;
        MetaContainer.MetaPopupWrapper!.AddPopupForced($"{greeting}");
    }

    /// <summary>Closes only the dialogs of this pass. A purchase, a gift or another feature's dialog stays open.</summary>
    static void ClosePassDialogs()
    {
        Close<MiniSeasonPassPremiumPopup>();
        Close<MiniSeasonPassInfoPopup>();
        Close<MiniSeasonPassMainPopup>();
        Close<MiniSeasonPassIntroPopup>();
    }

    static void Close<T>() where T : BasePopup
    {
        if (MainContainer.PopupManager.TryToGetPopup<T>(out var popup)) MainContainer.PopupManager.RemoveDialog(popup);
    }
}
