namespace Wemble.Ui;

/// <summary>All parts of the kit on one screen, to judge them by: <c>stage shot gallery</c>.</summary>
static class GalleryScene
{
    public static void Build(SceneObject scene)
    {
        var camera = new SceneObject("camera", scene).Add<Camera>();
        Canvas.InFrontOf(camera).Open(new GalleryView());
        PopupManager.InFrontOf(camera);
    }
}
