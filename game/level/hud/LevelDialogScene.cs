using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The level behind its dialogs: without one, and without a lesson, the back key opens the settings.</summary>
sealed class LevelDialogScene(LevelManager level, LevelSettings settings, TutorialManager lesson) : Component, IDialogScene
{
    public bool IsBackKeyLocked => false;

    /// <summary>Beside the level's name: it comes back while the coins are still counted down. On the right a level shows the moves that were just bought.</summary>
    public float? CoinBalanceFromLeft => 320;
    public bool IsShowingPopup { set { } }
    public void OnPopupQueueEmpty() { }

    public void BackKeyWithoutDialog()
    {
        if (!level.recentlyStateChanged && !lesson.IsTutorialShown && !settings.IsOpen) settings.Toggle();
    }
}
