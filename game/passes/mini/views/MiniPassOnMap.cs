using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Lets the pass end on time, and brings its first and its last dialog when the map is free.</summary>
sealed class MiniPassOnMap(MiniSeasonPassContainer pass) : Component
{
    protected override void Frame()
    {
        if (pass.IsOver && pass.IsCurrentlyActivated) CloseItsDialogs();
        pass.Tick();
        bool isIntroDue = pass.IsCurrentlyActivated && !pass.Progress.isIntroShown;
        if (!(pass.IsClaimDue || isIntroDue) || !MetaContainer.MetaStateModel.IsMapFree) return;
        var greeting = pass.IsClaimDue ? PopupName.MiniSeasonPassClaimPopup : PopupName.MiniSeasonPassIntroPopup;
        pass.IsClaimDue = false;
        MetaContainer.MetaPopupWrapper!.AddPopupForced($"{greeting}");
    }

    /// <summary>Only its own: a payment, a gift or another feature's dialog is not to be torn away.</summary>
    static void CloseItsDialogs()
    {
        Dismiss<MiniSeasonPassPremiumPopup>();
        Dismiss<MiniSeasonPassInfoPopup>();
        Dismiss<MiniSeasonPassMainPopup>();
        Dismiss<MiniSeasonPassIntroPopup>();
    }

    static void Dismiss<T>() where T : BasePopup
    {
        if (MainContainer.PopupManager.TryToGetPopup<T>(out var popup)) MainContainer.PopupManager.RemoveDialog(popup);
    }
}
