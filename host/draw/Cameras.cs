namespace Wemble.Host;

/// <summary>The run's cameras, in the order of their creation.</summary>
sealed class Cameras
{
    readonly List<Camera> cameras = [];

    public void Add(Camera camera) => cameras.Add(camera);
    public void Remove(Camera camera) => cameras.Remove(camera);

    /// <summary>The active camera that the player can drag, if there is one.</summary>
    public Camera? DraggableCamera => cameras.Find(camera => camera is { CanBeDragged: true, IsActive: true });

    /// <summary>
    /// Finds the camera that shows a scene. A scene's own camera is used even while it is inactive, so that its buttons and panels stay
    /// visible. A scene without a camera uses the newest active one of the others.
    /// </summary>
    /// <param name="top">The scene's top object.</param>
    public Camera? For(SceneObject top)
    {
        Camera? inactiveOwn = null, newestActiveOther = null;
        foreach (var camera in cameras)
        {
            bool isOwn = TopOf(camera.Object) == top;
            if (isOwn && camera.IsActive) return camera;
            if (isOwn) inactiveOwn ??= camera;
            else if (camera.IsActive) newestActiveOther = camera;
        }
        return inactiveOwn ?? newestActiveOther;
    }

    /// <summary>Returns the top object of the scene that contains this object. It stands directly under the run's root.</summary>
    public static SceneObject TopOf(SceneObject o)
    {
        while (o.Parent is { Parent: not null } parent) o = parent;
        return o;
    }
}
