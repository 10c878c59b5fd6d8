using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The ways out of the level scene: to the map, or into a level anew. The first one taken counts.</summary>
public sealed class LevelExit : Component
{
    bool isLeaving;

    protected override void Created() => CoreContainer.LevelExit = this;

    public void ExitLevel()
    {
        CoreContainer.GameLevelController.IsReturnFromLevel = true;
        Leave(MetaScene.Path, withHint: false);
    }

    /// <summary>The level that the map or the panel before it has asked for; the scene is made anew.</summary>
    public void ResetLevel() => Leave(LevelScene.Path, withHint: true);

    void Leave(string scene, bool withHint)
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
