using System.Numerics;

namespace Wemble.Meta;

/// <summary>
/// Shows the close-ups of a story scene: pictures that cover the whole map. A close-up fades in, slowly zooms in, and fades out. The next
/// one fades in over it.
/// </summary>
public sealed class TaskCutSceneController : Component
{
    public const double FadeSeconds = 2;
    const double ZoomSeconds = 5;
    const float UsualZoomedScale = 1.3f;

    // The point of the picture on which the camera zooms in. It lies above the middle, because the dialogue covers the lowest third.
    static readonly Vector2 zoomCentre = new(.5f, 420 / 1080f);
    static readonly float zoomCentreAboveMiddle = .5f - zoomCentre.Y;

    readonly Canvas canvas;

    /// <summary>The close-ups from the oldest to the newest. The newest lies on top.</summary>
    readonly List<CloseUp> closeUps = [];

    sealed class CloseUp(Sprite sprite)
    {
        public Sprite Sprite => sprite;

        /// <summary>How far the close-up has zoomed in, from 0 to 1.</summary>
        public float ZoomShare;
    }

    TaskCutSceneController(Canvas canvas) => this.canvas = canvas;

    public static TaskCutSceneController InFrontOf(Camera camera)
    {
        var canvas = Canvas.InFrontOf(camera, layer: 1500);
        return new SceneObject("close-up", canvas.Object).Add(new TaskCutSceneController(canvas));
    }

    public bool IsShown => closeUps.Count > 0;

    /// <summary>
    /// Shows a close-up as a step of a scene describes it. If the step has neither a fade nor a zoom, the close-up that is already shown
    /// fades out instead.
    /// </summary>
    public void ConfigCutSceneImage(string? picture, bool hasFadeIn, bool hasZoomIn)
    {
        if (picture == null || (!hasFadeIn && !hasZoomIn))
        {
            FadeOutCutSceneImage();
            return;
        }
        if (IsFullyShown(picture)) return;

        var sprite = new Sprite(Run.Get<Pictures>().Of(picture)) { Pivot = zoomCentre, Alpha = 0 };
        var closeUp = new CloseUp(new SceneObject(picture, Object).Add(sprite));
        closeUps.Add(closeUp);

        Fade(closeUp, alpha: 1, hasFadeIn ? FadeSeconds : 0).OnEnd(() => RemoveBelow(closeUp));
        if (hasZoomIn) closeUp.Sprite.Object.Animate(0, 1, ZoomSeconds, v => closeUp.ZoomShare = (float)v);
    }

    bool IsFullyShown(string picture)
    {
        if (closeUps.Count == 0) return false;
        var newest = closeUps[^1].Sprite;
        return newest.Picture!.Name == picture && newest.Alpha >= 1;
    }

    public void FadeOutCutSceneImage()
    {
        foreach (var closeUp in closeUps) Fade(closeUp, alpha: 0, FadeSeconds).OnEnd(() => Remove(closeUp));
    }

    /// <summary>Removes all close-ups at once.</summary>
    public void Clear()
    {
        while (closeUps.Count > 0) Remove(closeUps[0]);
    }

    Tween Fade(CloseUp closeUp, float alpha, double seconds)
    {
        var sprite = closeUp.Sprite;
        sprite.Object.StopMotion(this);
        return sprite.Object.Animate(() => sprite.Alpha, v => sprite.Alpha = (float)v, alpha, seconds).Named(this);
    }

    void RemoveBelow(CloseUp top)
    {
        while (closeUps[0] != top) Remove(closeUps[0]);
    }

    void Remove(CloseUp closeUp)
    {
        closeUps.Remove(closeUp);
        closeUp.Sprite.Object.Destroy();
    }

    protected override void LateFrame()
    {
        foreach (var closeUp in closeUps)
        {
            float scale = ScaleOf(closeUp);
            closeUp.Sprite.Object.Scale = new(scale, scale, 1);
            closeUp.Sprite.Object.Position = PositionToCoverScreen();
        }
    }

    /// <summary>
    /// Where a close-up must be placed to cover the whole screen. The position of a close-up is the place of its zoom centre. The zoom
    /// centre lies above the middle of the picture, so it must lie above the middle of the screen too.
    /// </summary>
    Vector3 PositionToCoverScreen() => new(0, canvas.Size.Y * zoomCentreAboveMiddle, 0);

    /// <summary>The size of a close-up while it zooms in. It always covers the whole screen.</summary>
    float ScaleOf(CloseUp closeUp)
    {
        var picture = closeUp.Sprite.Picture!;
        Vector2 screen = canvas.Size, pictureSize = new(picture.Width, picture.Height);
        float scaleToCover = Math.Max(screen.X / pictureSize.X, screen.Y / pictureSize.Y);

        // If the window has an unusual shape, the picture is already large at the start. Then it zooms less, but by at least 6 %.
        float zoomedScale = Math.Max(UsualZoomedScale, scaleToCover * 1.06f);
        return float.Lerp(scaleToCover, zoomedScale, closeUp.ZoomShare);
    }
}
