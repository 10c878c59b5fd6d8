using System.Numerics;
using SkiaSharp;

namespace Wemble.Meta;

/// <summary>A close-up over the whole map: it fades in, creeps nearer and fades out. One that follows another lays itself over it.</summary>
public sealed class TaskCutSceneController : Component
{
    public const double FadeSeconds = 2;
    const double ZoomSeconds = 5;
    const float Nearest = 1.3f;

    // What matters in a close-up lies above the middle: the panel covers its lowest third.
    static readonly Vector2 heart = new(.5f, 420 / 1080f);

    readonly Canvas canvas;
    readonly List<CloseUp> shown = [];

    sealed class CloseUp(Sprite sprite)
    {
        public Sprite Sprite => sprite;
        public float Nearness;
    }

    TaskCutSceneController(Canvas canvas) => this.canvas = canvas;

    public static TaskCutSceneController InFrontOf(Camera camera)
    {
        var canvas = Canvas.InFrontOf(camera, layer: 1500);
        return new SceneObject("close-up", canvas.Object).Add(new TaskCutSceneController(canvas));
    }

    public bool IsShown => shown.Count > 0;

    /// <summary>With neither fade nor zoom it ends the picture that is there.</summary>
    public void ConfigCutSceneImage(string? picture, bool hasFadeIn, bool hasZoomIn)
    {
        if (picture == null || !hasFadeIn && !hasZoomIn)
        {
            FadeOutCutSceneImage();
            return;
        }
        if (shown is [.., { Sprite: var last }] && last.Picture!.Name == picture && last.Alpha >= 1) return;
        bool isPhotograph = TaskEditorParameter.Current.Photographs.Contains(picture);
        var closeUp = new CloseUp(new SceneObject(picture, Object).Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Pivot = heart, Alpha = 0 }));
        shown.Add(closeUp);
        Fade(closeUp, 1, hasFadeIn && !isPhotograph ? FadeSeconds : 0).OnEnd(() => RemoveBelow(closeUp));
        if (hasZoomIn) closeUp.Sprite.Object.Value(0, 1, ZoomSeconds, v => closeUp.Nearness = (float)v);
        if (isPhotograph) Flash();
    }

    void Flash()
    {
        var white = new SceneObject("flash", Object).Add(new Shade { Colour = SKColors.White, TakesTaps = false, Order = 1 });
        white.Object.Value(1, 0, .7, v => white.Alpha = (float)v).With(Ease.InQuad).OnEnd(white.Object.Destroy);
    }

    public void FadeOutCutSceneImage()
    {
        foreach (var closeUp in shown) Fade(closeUp, 0, FadeSeconds).OnEnd(() => Remove(closeUp));
    }

    /// <summary>At once.</summary>
    public void Clear()
    {
        while (shown.Count > 0) Remove(shown[0]);
    }

    Tween Fade(CloseUp closeUp, float alpha, double seconds)
    {
        var sprite = closeUp.Sprite;
        sprite.Object.StopMotion(this);
        return sprite.Object.Value(() => sprite.Alpha, v => sprite.Alpha = (float)v, alpha, seconds).Named(this);
    }

    void RemoveBelow(CloseUp top)
    {
        while (shown[0] != top) Remove(shown[0]);
    }

    void Remove(CloseUp closeUp)
    {
        shown.Remove(closeUp);
        closeUp.Sprite.Object.Destroy();
    }

    /// <summary>A window of another shape has cut the picture already: there it creeps less.</summary>
    protected override void LateFrame()
    {
        foreach (var closeUp in shown)
        {
            Vector2 screen = canvas.Size, own = new(closeUp.Sprite.Picture!.Width, closeUp.Sprite.Picture.Height);
            float cover = Math.Max(screen.X / own.X, screen.Y / own.Y);
            float scale = float.Lerp(cover, Math.Max(Nearest, cover * 1.06f), closeUp.Nearness);
            closeUp.Sprite.Object.Scale = new(scale, scale, 1);
            closeUp.Sprite.Object.Position = new(0, screen.Y * (.5f - heart.Y), 0);
        }
    }
}
