namespace Wemble.Ui;

/// <summary>How it all began: shown to new players, once.</summary>
static class CinematicScene
{
    public const string Path = "Plindo/Scenes/Cinematic";

    public static void Build(SceneObject root)
    {
        var camera = new SceneObject("camera", root).Add<Camera>();
        root.Add(new MapMusic());
        root.Add(new CinematicManager(Canvas.InFrontOf(camera)));
    }
}
