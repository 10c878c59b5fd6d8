using Wemble.Ui;

namespace Wemble.Level;

/// <summary>
/// Tells the dialogs what they need to know about the level scene. Without a dialog, the back key opens the level's settings.
/// </summary>
sealed class LevelDialogScene(LevelManager level, LevelSettings settings, TutorialManager lesson) : Component, IDialogScene
{
    public bool IsBackKeyLocked => false;

    /// <summary>
    /// The coins stand to the right of the level's name, so that both can be seen while paid coins are counted down. The right side of the
    /// screen isn't free, because it shows the moves that the player has just bought.
    /// </summary>
    public float? CoinBalanceFromLeft => 320;
    public void OnDialogOpenedOrClosed(bool hasOpened) { }
    public void OnPopupQueueEmpty() { }

    public void OnBackKeyWithoutDialog()
    {
        if (level.Outcome == LevelOutcome.Playing && !lesson.IsTutorialShown && !settings.IsOpen) settings.Toggle();
    }
}
