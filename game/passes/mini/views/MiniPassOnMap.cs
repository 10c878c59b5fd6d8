using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Lets the pass end on time, and brings its last dialog when the map is free; its first one waits for a visit without other greetings.</summary>
sealed class MiniPassOnMap(MiniSeasonPassContainer pass) : Component
{
    protected override void Frame()
    {
        if (pass.IsOver && pass.IsCurrentlyActivated) CloseItsDialogs();
        pass.Tick();
        var map = MetaContainer.MetaStateModel;
        bool isIntroDue = pass.IsCurrentlyActivated && !pass.Progress.isIntroShown && !map.HasGreeted;
        if (!(pass.IsClaimDue || isIntroDue) || !map.IsMapFree) return;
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
