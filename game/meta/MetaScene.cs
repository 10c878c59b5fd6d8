using System.Numerics;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The scene between levels: the garden town, and the counters and buttons in front of it.</summary>
static class MetaScene
{
    public const string Path = "Plindo/Scenes/Meta";

    // A little in front of the fountain, so that the house fits under the counters.
    static readonly Vector2 middle = new(.4f, .4f);

    public static void Build(SceneObject root)
    {
        var camera = new SceneObject("camera", root) { Position = Town.ToWorld(middle.X, middle.Y) with { Z = -10 } };
        var lens = camera.Add(new Camera());
        camera.Add(new MapCamera(lens));
        root.Add(new MetaGameController { DayController = DayController.InFrontOf(lens) });
        root.Add(new MetaPopupWrapper());
        root.Add(new MapMusic());
        root.Add(new MaxHeartIncreaseHandler(FeaturesType.Subscription));
        root.Add(new MaxHeartEvaluateAtStart());
        new SceneObject("town", root).Add(new Town(middle));
        PopupManager.InFrontOf(lens);
        var screen = Canvas.InFrontOf(lens);
        screen.Open(new MetaHudTutorialBehaviour(MetaContainer.MetaHudTutorialModel = new()));
        screen.Open(new MetaHudPanel());
    }
}
