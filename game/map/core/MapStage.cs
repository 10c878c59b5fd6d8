using System.Numerics;

namespace Wemble.Map;

/// <summary>The map's open scene: the parent of all elements' objects, and the camera. Both are null while no map is open.</summary>
public sealed class MapStage
{
    Slot<SceneObject> root;
    Slot<Camera> camera;

    public SceneObject? Root => root.Value;
    public Camera? Camera => camera.Value;
    public Vector3 CameraPosition => Camera?.Object.WorldPosition ?? default;

    /// <summary>
    /// Whether the player can see the map. It is false while the map is built behind the loading screen: objects then appear without
    /// animations.
    /// </summary>
    public bool IsShowing { get; set; }

    public void Open(SceneObject newRoot, Camera? newCamera)
    {
        root.Value = newRoot;
        camera.Value = newCamera;
        IsShowing = false;
    }
}
