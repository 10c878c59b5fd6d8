using Wemble.Host;

namespace Wemble.Ui;

/// <summary>All parts of the kit on one screen, to judge them by: <c>stage shot gallery</c>.</summary>
static class GalleryScene
{
    public static void Build(SceneObject scene)
    {
        var canvas = Canvas.InFrontOf(new SceneObject("camera", scene).Add<Camera>());
        canvas.Open(new GalleryView());
        canvas.Object.Add<PopupManager>();
    }
}
