using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Leaves the level scene: back to the map, or into the next attempt.</summary>
public sealed class LevelExit(LevelManager level, LevelReports reports) : Component
{
    bool isLeaving;

    protected override void Created() => CoreContainer.LevelExit = this;

    /// <summary>
    /// Called when the player wants to leave a running level. The player is asked first, unless they haven't made a move: then leaving
    /// costs no heart.
    /// </summary>
    public void QuiteLevel()
    {
        if (level.Outcome != LevelOutcome.Playing) return;
        if (level.MovesSpent == 0) ExitCurrentLevel();
        else MainContainer.PopupManager.ShowDialog<QuiteLevelPopup>(QuiteLevelPopup.Path).Config(level);
    }

    /// <summary>Leaves a running level. Does nothing if the level has been won or lost in the meantime.</summary>
    public void ExitCurrentLevel()
    {
        if (!level.Leave()) return;
        if (level.MovesSpent > 0) level.GiveUp();
        reports.Left();
        MainContainer.PopupManager.RemoveAllDialogs();
        ExitLevel();
    }

    /// <summary>Opens the map.</summary>
    public void ExitLevel()
    {
        CoreContainer.GameLevelController.IsReturnFromLevel = true;
        OpenScene(StartGate.MapScene, withHint: false);
    }

    /// <summary>Opens the level scene again, with the level that is set in <see cref="GameLevelController"/>.</summary>
    public void ResetLevel() => OpenScene(LevelScene.Path, withHint: true);

    /// <param name="withHint">Whether the loading screen explains something about the game. Used while a level loads.</param>
    void OpenScene(string scene, bool withHint)
    {
        if (isLeaving) return;  // the first call decides which scene opens
        isLeaving = true;
        Begin(OpenBehindLoadingScreen(scene, withHint));
    }

    IEnumerator<Wait> OpenBehindLoadingScreen(string scene, bool withHint)
    {
        PlindoMusic.StopMusicCore();
        yield return Wait.Seconds(.2);
        MainContainer.LoadingCanvas.ShowItemWithAnimation(withHint);
        yield return Wait.Until(MainContainer.LoadingCanvas.IsAnimationReady);
        Run.Scenes.Open(scene);
    }
}
