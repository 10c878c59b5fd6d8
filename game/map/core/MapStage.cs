using System.Numerics;

namespace Wemble.Map;

/// <summary>Where the elements' objects stand and what looks at them, for as long as a map's scene is open.</summary>
public sealed class MapStage
{
    Slot<SceneObject> root;
    Slot<Camera> camera;

    public SceneObject? Root => root.Value;
    public Camera? Camera => camera.Value;
    public Vector3 CameraPosition => Camera?.Object.WorldPosition ?? default;

    /// <summary>False while the map is built behind its cover: nothing fades or jumps for joy then.</summary>
    public bool IsShowing { get; set; }

    public void Open(SceneObject elements, Camera? looking)
    {
        root.Value = elements;
        camera.Value = looking;
        IsShowing = false;
    }
}
