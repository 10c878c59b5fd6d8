using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>Tells the player once when the game can't be saved, and once when it can again: in any scene, when no dialog is open.</summary>
sealed class SaveWatch : Component
{
    bool toldOfFailure;

    protected override void Frame()
    {
        bool isFailing = Run.Get<Prefs>().IsFailing;
        if (isFailing == toldOfFailure || !StartGate.CanLoadGame) return;
        if (MainContainer.PopupManager.OrNullIfGone() is { } popups && !popups.IsAnyDialogActive()) Tell(popups, isFailing);
    }

    void Tell(PopupManager popups, bool isFailing)
    {
        var notice = popups.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        if (!isFailing) notice.SayWorksAgain();
        notice.OnClose = () => toldOfFailure = isFailing;  // not before: a change of scene may take it away unread
    }
}
