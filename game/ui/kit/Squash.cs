using System.Numerics;

namespace Wemble.Ui;

/// <summary>The animations of a button: it is squeezed under the finger, springs back, and is a little larger under the mouse.</summary>
static class Squash
{
    static readonly object tweenId = new();

    public static void Down(SceneObject o) => ScaleTo(o, new(1.08f, .92f, 1), .08, Ease.OutQuad);
    public static void Up(SceneObject o) => ScaleTo(o, Vector3.One, .18, Ease.OutBack);

    public static void Hover(SceneObject o, bool isMouseOver) =>
        ScaleTo(o, isMouseOver ? new(1.03f, 1.03f, 1) : Vector3.One, .12, Ease.OutQuad);

    static void ScaleTo(SceneObject o, Vector3 scale, double seconds, Ease ease)
    {
        o.StopMotion(tweenId);
        o.ScaleTo(scale, seconds).With(ease, overshoot: 4).Named(tweenId);
    }
}
