using System.Numerics;

namespace Wemble.Ui;

/// <summary>Gives under the finger and springs back.</summary>
static class Squash
{
    static readonly object press = new();

    public static void Down(SceneObject o) => Move(o, new(1.08f, .92f, 1), .08, Ease.OutQuad);
    public static void Up(SceneObject o) => Move(o, Vector3.One, .18, Ease.OutBack);

    public static void Hover(SceneObject o, bool on) => Move(o, on ? new(1.03f, 1.03f, 1) : Vector3.One, .12, Ease.OutQuad);

    static void Move(SceneObject o, Vector3 size, double seconds, Ease ease)
    {
        o.StopMotion(press);
        o.ScaleTo(size, seconds).With(ease, overshoot: 4).Named(press);
    }
}
