using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The ways out of the level scene: to the map, or into the level anew.</summary>
public sealed class LevelExit : Component
{
    bool isLeaving;

    protected override void Created() => CoreContainer.LevelExit = this;

    public void ExitLevel() => Leave(MetaScene.Path);

    /// <summary>The same level again: the scene is made anew.</summary>
    public void ResetLevel() => Leave(LevelScene.Path);

    void Leave(string scene)
    {
        if (isLeaving) return;
        isLeaving = true;
        CoreContainer.GameLevelController.IsReturnFromLevel = scene == MetaScene.Path;
        PlindoMusic.StopMusicCore();
        Run.Scenes.Open(scene);
    }
}
