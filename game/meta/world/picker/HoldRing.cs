using System.Numerics;
using SkiaSharp;

namespace Wemble.Meta;

/// <summary>Fills clockwise over a held finger: go on holding.</summary>
public sealed class HoldRing(Camera camera) : Component
{
    const float Above = 150, Reach = 80;

    SceneObject ring = null!, right = null!, left = null!;

    public bool IsShown => ring.Active;

    protected override void Created()
    {
        ring = new SceneObject("ring", Object) { Active = false };
        ring.Add(new Sprite(Run.Get<Pictures>().Of("hold-ring")));
        right = Half(new(0, -Reach, Reach, Reach), isRight: true);
        left = Half(new(-Reach, -Reach, 0, Reach), isRight: false);
    }

    /// <summary>The other half of the filling turns into this window.</summary>
    SceneObject Half(SKRect window, bool isRight)
    {
        var half = new SceneObject("filling", new SceneObject("half", ring).Add(new Block { ClipArea = window }).Object);
        half.Add(new Sprite(Run.Get<Pictures>().Of("hold-ring-fill")) { Filled = .5f, FillsFromRight = !isRight });
        return half;
    }

    public void Show(Vector2 pixel, double seconds)
    {
        ring.StopMotion();
        ring.WorldPosition = camera.ToWorld(pixel);
        ring.Position = new(ring.Position.X, ring.Position.Y + Above, 0);
        (ring.Active, ring.Scale) = (true, new(.5f, .5f, 1));
        ring.ScaleTo(1, .15).With(Ease.OutBack);
        Fill(0);
        ring.Value(0, 1, seconds, Fill).With(Ease.Linear);
    }

    void Fill(double share)
    {
        right.Angle = -360 * (float)Math.Min(share, .5);
        left.Angle = -360 * (float)Math.Max(share - .5, 0);
    }

    public void Hide() => ring.Active = false;
}
