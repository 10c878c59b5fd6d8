using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Tells the player when the game can't be saved, and when saving works again. Each message is shown once, in any scene, as soon as no
/// other dialog is open.
/// </summary>
sealed class SaveWatch : Component
{
    /// <summary>Whether the player knows that the game can't be saved.</summary>
    bool isFailureKnown;

    protected override void Frame()
    {
        bool isFailing = Run.Get<Prefs>().IsFailing;
        if (isFailing == isFailureKnown) return;
        if (!StartGate.CanLoadGame) return;  // the splash still covers the map
        var popups = MainContainer.PopupManager.OrNullIfGone();
        if (popups == null || popups.IsAnyDialogActive()) return;
        if (!popups.Object.ActiveInTree) return;  // a preview hides all dialogs, and a new one can't open until it ends
        ShowNotice(popups, isFailing);
    }

    void ShowNotice(PopupManager popups, bool isFailing)
    {
        var dialog = popups.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        if (!isFailing) dialog.ShowWorksAgain();
        // If a change of scene removes the dialog, this isn't called. Then the dialog is shown again.
        dialog.OnClose = () => isFailureKnown = isFailing;
    }
}
