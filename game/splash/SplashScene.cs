using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>The first scene. The map is loaded behind it, and it closes when the player taps "Play".</summary>
static class SplashScene
{
    public const string Path = "Splash";

    // In front of the map and its own panels, behind dialogs.
    const int Layer = 2400;

    public static void Build(SceneObject root)
    {
        var camera = new SceneObject("camera", root).Add<Camera>();
        var canvas = Canvas.InFrontOf(camera, Layer);
        canvas.FadesAsOne = true;
        root.Add(new GameLoaderManager(canvas.Open(new SplashView()), canvas, PopupManager.InFrontOf(camera)));
    }
}
