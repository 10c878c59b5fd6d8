using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The ways out of the level scene: to the map, or into a level anew. The first one taken counts.</summary>
public sealed class LevelExit(LevelManager level, LevelReports reports) : Component
{
    bool isLeaving;

    protected override void Created() => CoreContainer.LevelExit = this;

    /// <summary>The player wants to leave a running level. Before the first move that costs nothing and needs no question.</summary>
    public void QuiteLevel()
    {
        if (level.recentlyStateChanged) return;
        if (level.MovesSpent == 0) ExitCurrentLevel();
        else MainContainer.PopupManager.ShowDialog<QuiteLevelPopup>(QuiteLevelPopup.Path).Config(level);
    }

    /// <summary>Leaves it. One that was won or lost meanwhile goes its own way.</summary>
    public void ExitCurrentLevel()
    {
        if (!level.Leave()) return;
        if (level.MovesSpent > 0) level.GiveUp();
        reports.Left();
        MainContainer.PopupManager.RemoveAllDialogs();
        ExitLevel();
    }

    public void ExitLevel()
    {
        CoreContainer.GameLevelController.IsReturnFromLevel = true;
        Go(StartGate.MapScene, withHint: false);
    }

    /// <summary>The level that was asked for last; the scene is made anew.</summary>
    public void ResetLevel() => Go(LevelScene.Path, withHint: true);

    void Go(string scene, bool withHint)
    {
        if (isLeaving) return;
        isLeaving = true;
        Begin(UnderTheLeaves(scene, withHint));
    }

    IEnumerator<Wait> UnderTheLeaves(string scene, bool withHint)
    {
        PlindoMusic.StopMusicCore();
        yield return Wait.Seconds(.2);
        MainContainer.LoadingCanvas.ShowItemWithAnimation(withHint);
        yield return Wait.Until(MainContainer.LoadingCanvas.IsAnimationReady);
        Run.Scenes.Open(scene);
    }
}
