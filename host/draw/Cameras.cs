namespace Wemble.Host;

/// <summary>The run's cameras, in the order they were made.</summary>
sealed class Cameras
{
    readonly List<Camera> items = [];

    public void Add(Camera camera) => items.Add(camera);
    public void Remove(Camera camera) => items.Remove(camera);

    public Camera? DraggedCamera => items.Find(camera => camera is { CanBeDragged: true, IsActive: true });

    /// <summary>
    /// What shows a scene: its own camera that is on, else one of another scene, else its own that is off:
    /// a scene's canvas stays on the screen after the scene has handed over its camera.
    /// </summary>
    public Camera? For(SceneObject top)
    {
        Camera? own = null, other = null;
        foreach (var camera in items)
        {
            bool isOwn = TopOf(camera.Object) == top;
            if (isOwn && camera.IsActive) return camera;
            if (isOwn) own ??= camera;
            else if (camera.IsActive) other = camera;
        }
        return own ?? other;
    }

    /// <summary>The scene's root, or whatever else stands right under the run's.</summary>
    public static SceneObject TopOf(SceneObject o)
    {
        while (o.Parent is { Parent: not null } above) o = above;
        return o;
    }
}
