using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The level behind its dialogs: without one, the back key opens the settings.</summary>
sealed class LevelDialogScene(LevelManager level, LevelSettings settings, TutorialManager lesson) : Component, IDialogScene
{
    public bool IsBackKeyLocked => lesson.IsTutorialShown;
    public float PurseFromLeft => level.recentlyStateChanged ? Theme.Margin + 10 : 320;
    public bool IsShowingPopup { set { } }
    public void PopupQueueRanDry() { }

    public void BackKeyWithoutDialog()
    {
        if (!level.recentlyStateChanged && !settings.IsOpen) settings.Toggle();
    }
}
