using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>The first scene. The map comes up behind it, and it leaves when the player taps its button.</summary>
static class SplashScene
{
    public const string Path = "Splash";

    // In front of the map and what may cover it, behind dialogs.
    const int Layer = 2400;

    public static void Build(SceneObject root)
    {
        var camera = new SceneObject("camera", root).Add<Camera>();
        var canvas = Canvas.InFrontOf(camera, Layer);
        canvas.FadesAsOne = true;
        root.Add(new GameLoaderManager(canvas.Open(new SplashView()), canvas, PopupManager.InFrontOf(camera)));
    }
}
