namespace Wemble.Ui;

/// <summary>A screen with all interface parts, for developers. <c>stage shot gallery</c> makes a picture of it.</summary>
static class GalleryScene
{
    public static void Build(SceneObject scene)
    {
        var camera = new SceneObject("camera", scene).Add<Camera>();
        Canvas.InFrontOf(camera).Open(new GalleryView());
        PopupManager.InFrontOf(camera);
    }
}
