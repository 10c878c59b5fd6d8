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

        // A DayController is a black screen that covers the map, for example when a new day begins.
        var blackScreen = DayController.InFrontOf(mapLayer.MapCamera);
        root.Add(new MetaGameController { DayController = blackScreen, Layer = mapLayer });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Add(new OnlineLevelLoaderLogic());
        var player = ScenePlayers.AddTo(root, mapLayer.MapCamera);
        root.Run.Get<MapSockets>().Built.CallAll(root);  // other features add their components to the scene
        root.Add(new MaxHeartEvaluateAtStart());
        PopupManager.InFrontOf(mapLayer.MapCamera);
        var screen = Canvas.InFrontOf(mapLayer.MapCamera);
        var hintModel = new MetaHudTutorialModel();
        MetaContainer.MetaHudTutorialModel = hintModel;
        screen.Object.Add(new MetaHudTutorialBehaviour(hintModel));
        var hud = screen.Open(new MetaHudPanel());
        var taskNews = root.Add(new TaskNews(hud));
        root.Add(new StoryFlow(blackScreen, player, taskNews));
    }
}
