using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The scene between levels: the garden town, its story, and the counters and buttons in front of it.</summary>
static class MetaScene
{
    public const string Path = StartGate.MapScene;

    public static void Build(SceneObject root)
    {
        var map = MapLayer.AddTo(root);
        var dark = DayController.InFrontOf(map.Lens);
        root.Add(new MetaGameController { DayController = dark, Layer = map });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Add(new OnlineLevelLoaderLogic());
        var player = ScenePlayers.AddTo(root, map.Lens);
        root.Run.Get<MapSockets>().Built.CallAll(root);
        root.Add(new MaxHeartEvaluateAtStart());
        PopupManager.InFrontOf(map.Lens);
        var screen = Canvas.InFrontOf(map.Lens);
        screen.Object.Add(new MetaHudTutorialBehaviour(MetaContainer.MetaHudTutorialModel = new()));
        var hud = screen.Open(new MetaHudPanel());
        root.Add(new StoryFlow(dark, player, root.Add(new TaskNews(hud))));
    }
}
