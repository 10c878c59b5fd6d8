using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// The part of the map's scene that shows the town or the lakeside: the camera, the elements, and everything with which the player touches
/// them.
/// </summary>
public sealed class MapLayer(MapCameraController camera, Block elementsBlock) : Component
{
    readonly MapServices map = MapServices.Current;

    public Camera MapCamera => camera.MapCamera;

    /// <summary>Whether all elements that the current day needs are created.</summary>
    public bool IsBuilt { get; private set; }

    public static MapLayer AddTo(SceneObject root)
    {
        var camera = MapCameraController.AddTo(root);
        var layer = new SceneObject("Map_V2", root);
        var elements = new SceneObject("elements", layer);

        // The elements are invisible until those that the current day needs are created.
        var elementsBlock = elements.Add(new Block { PixelsPerUnit = MapSpace.PixelsPerUnit, Alpha = 0 });

        elements.Add(new DepthSorter());
        MapServices.Current.Stage.Open(elements, camera.MapCamera);
        layer.Add(new MapInitializationStarter());  // begins to create the elements
        const int LayerBelowIcons = 9;  // the icons and dialogs are on layer 10 or above
        var ringCanvas = Canvas.InFrontOf(camera.SecondCamera, LayerBelowIcons);
        var holdRing = ringCanvas.Object.Add(new HoldRing(camera.SecondCamera));  // shows how long the player has to hold an element
        layer.Add(new SelectionEngineActionFiller(camera, holdRing));  // opens the picker when the player holds an element
        layer.Add(new SpawnEffectActionFiller(PlayRestoredEffects));
        layer.Add(new MapSwitchLoader(camera));  // takes the player to the other map
        return layer.Add(new MapLayer(camera, elementsBlock));
    }

    /// <summary>Plays the particle effects of an element that was just restored.</summary>
    static void PlayRestoredEffects(SceneObject element, List<SpawnEffectConfig> effects)
    {
        foreach (var (offset, scale) in effects) MapBursts.Play(MapBursts.Restored, element.WorldPosition + offset, scale.X);
    }

    protected override void Started() => Begin(Build());

    IEnumerator<Wait> Build()
    {
        yield return Wait.Until(() => map.Initializer.IsInitialized);

        // In the town, mist hides areas that aren't loaded yet. The other map has no mist, so all of it is loaded now.
        int shownMap = ActiveMapStorage.CurrentActiveMap;
        if (shownMap != MapSwitchLoader.Town) MapAreas.LoadAllAreasOf(shownMap);

        // The objects of the elements are created and placed in the next few physics steps.
        yield return Wait.Seconds(4 * Clock.PhysicsSeconds);
        IsBuilt = true;
        map.Stage.IsShowing = true;  // from now on, new elements appear with an animation
        elementsBlock.Alpha = 1;

        // The areas of the town are loaded from now on, one after the other, or each when it comes into view.
        bool loadsInOrder = MapDecompositionPref.IsMapDecompositionOrderBased;
        Object.Add<Component>(loadsInOrder ? new MapOrderBaseLoading() : new MapViewBaseLoading(MapCamera));
    }
}
