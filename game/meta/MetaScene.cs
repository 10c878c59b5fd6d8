using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The scene between levels: the garden town, its story, and the counters and buttons in front of it.</summary>
static class MetaScene
{
    public const string Path = StartGate.MapScene;

    public static void Build(SceneObject root)
    {
        var mapLayer = MapLayer.AddTo(root);
        var blackScreen = DayController.InFrontOf(mapLayer.MapCamera);  // covers the map, for example when a new day begins
        root.Add(new MetaGameController { DayController = blackScreen, MapLayer = mapLayer });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Add(new OnlineLevelLoaderLogic());
        var scenePlayer = ScenePlayers.AddTo(root, mapLayer.MapCamera);
        root.Run.Get<MapSockets>().Built.CallAll(root);  // other features add their components to the scene
        root.Add(new MaxHeartEvaluateAtStart());  // updates how many hearts the player can have
        PopupManager.InFrontOf(mapLayer.MapCamera);
        var screen = Canvas.InFrontOf(mapLayer.MapCamera);
        var hudTutorial = new MetaHudTutorialModel();
        MetaContainer.MetaHudTutorialModel = hudTutorial;
        screen.Object.Add(new MetaHudTutorialBehaviour(hudTutorial));
        var hud = screen.Open(new MetaHudPanel());
        var taskNews = root.Add(new TaskNews(hud));
        root.Add(new StoryFlow(blackScreen, scenePlayer, taskNews));
    }
}
