using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The town itself, as one piece of the map's scene: its camera, its elements, and what the player's hand does to them.</summary>
public sealed class MapLayer(MapCameraController camera, Block town) : Component
{
    readonly MapServices map = MapServices.Current;

    public Camera Lens => camera.MapCamera;

    /// <summary>Every element of the day stands.</summary>
    public bool IsBuilt { get; private set; }

    public static MapLayer AddTo(SceneObject root)
    {
        var camera = MapCameraController.AddTo(root);
        var layer = new SceneObject("Map_V2", root);
        var elements = new SceneObject("elements", layer);
        var town = elements.Add(new Block { PixelsPerUnit = MapSpace.PixelsPerUnit, Alpha = 0 });  // nobody sees half a town
        elements.Add(new DepthSorter());
        MapServices.Current.Stage.Open(elements, camera.MapCamera);
        layer.Add(new MapInitializationStarter());
        layer.Add(new SelectionEngineActionFiller(camera, Canvas.InFrontOf(camera.SecondCamera, layer: 9).Object.Add(new HoldRing(camera.SecondCamera))));
        layer.Add(new SpawnEffectActionFiller(Celebrate));
        layer.Add(new MapSwitchLoader(camera));
        return layer.Add(new MapLayer(camera, town));
    }

    static void Celebrate(SceneObject thing, List<SpawnEffectConfig> bursts)
    {
        foreach (var (place, scale) in bursts) MapBursts.Throw(MapBursts.Restored, thing.WorldPosition + place, scale.X);
    }

    protected override void Started() => Begin(Build());

    IEnumerator<Wait> Build()
    {
        yield return Wait.Until(() => map.Initializer.IsInitialized);
        // No mist hides the stand-in of the other map, whatever the day has loaded.
        if (ActiveMapStorage.CurrentActiveMap is not MapSwitchLoader.Town and var away) MapAreas.DecomposeAllOf(away);
        // What was loaded last is made and placed in the next steps.
        yield return Wait.Seconds(4 * Clock.PhysicsSeconds);
        map.Stage.IsShowing = IsBuilt = true;
        town.Alpha = 1;
        Object.Add<Component>(MapDecompositionPref.IsMapDecompositionOrderBased ? new MapOrderBaseLoading() : new MapViewBaseLoading(Lens));
    }
}
