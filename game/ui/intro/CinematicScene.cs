namespace Wemble.Ui;

/// <summary>The intro: the beginning of the story, shown once to new players.</summary>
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
