using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The scene between levels: the garden town, and the counters and buttons in front of it.</summary>
static class MetaScene
{
    public const string Path = StartGate.MapScene;

    // A little in front of the fountain, so that the house fits under the counters.
    static readonly Vector2 middle = new(.4f, .4f);

    public static void Build(SceneObject root)
    {
        if (root.Run.Get<TownChoice>().IsNew) BuildNewTown(root);
        else BuildOldTown(root);
    }

    static void BuildNewTown(SceneObject root)
    {
        var map = MapLayer.AddTo(root);
        root.Add(new MetaGameController { DayController = DayController.InFrontOf(map.Lens), Layer = map });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Run.Get<MapSockets>().Built.Tell(root);
        root.Add(new MaxHeartEvaluateAtStart());
        PopupManager.InFrontOf(map.Lens);
        var screen = Canvas.InFrontOf(map.Lens);
        screen.Open(new MetaHudTutorialBehaviour(MetaContainer.MetaHudTutorialModel = new()));
        screen.Open(new MetaHudPanel(1));
    }

    static void BuildOldTown(SceneObject root)
    {
        var camera = new SceneObject("camera", root) { Position = Town.ToWorld(middle.X, middle.Y) with { Z = -10 } };
        var lens = camera.Add(new Camera());
        var view = camera.Add(new MapCamera(lens));
        root.Add(new MetaGameController { DayController = DayController.InFrontOf(lens) });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Run.Get<MapSockets>().Built.Tell(root);
        root.Add(new MaxHeartEvaluateAtStart());
        var town = new SceneObject("town", root).Add(new Town(middle, StarsSeen()));
        PopupManager.InFrontOf(lens);
        var screen = Canvas.InFrontOf(lens);
        screen.Open(new MetaHudTutorialBehaviour(MetaContainer.MetaHudTutorialModel = new()));
        var hud = screen.Open(new MetaHudPanel(town.StarsForAll));
        root.Add(new StarsAtWork(town, hud, screen, view));
    }

    /// <summary>A star won since the last visit is still to be seen at work.</summary>
    static int StarsSeen()
    {
        var state = MetaContainer.MetaStateModel;
        int stars = MainContainer.MetaInventory.CurrentStar;
        state.StarsSeen = Math.Min(state.StarsSeen ?? stars, stars);
        return state.StarsSeen.Value;
    }
}
