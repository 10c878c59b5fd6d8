using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Registers the level scene and its dialogs, and adds the panels around the board to each level scene.</summary>
static class LevelSetup
{
    public static void Register(Run run)
    {
        run.Get<LevelScene>().Built += PrepareScene;
        var templates = run.Get<Templates>();
        templates.Register<LevelStartPanelManager>(LevelStartPanelManager.Path);
        templates.Register<BoosterUnlockPopup>(BoosterUnlockPopup.Path);
        LevelEnding.Register(run);
        run.Scenes.Register(LevelScene.Path, run.Get<LevelScene>().Build, "board", "interface");  // the scene needs these pictures
    }

    static void PrepareScene(LevelParts parts)
    {
        GardenStamp.Renew();  // playing a level is a change that the cloud has to save
        LentTools.TakeBack();  // tools from rewarded videos could only be used in the level before
        parts.Root.Add(new DifficultyManager(parts));
        parts.Root.Add(new LevelCollectors(parts));
        PopupManager.InFrontOf(parts.Camera);  // from now on, dialogs open in this scene
        var settings = new LevelSettings(parts.Level);
        var hud = Canvas.InFrontOf(parts.Camera).Open(new LevelHud(parts, settings));
        Canvas.InFrontOf(parts.Camera, layer: 25).Open(settings);
        parts.Lesson = parts.Root.Add(new TutorialManager(parts, hud));
        parts.Root.Add(new LevelDialogScene(parts.Level, settings, parts.Lesson));
        parts.Root.Add(new PowerupHintManager(parts, hud));
    }
}
