using System.Numerics;
using SkiaSharp;

namespace Wemble.Meta;

/// <summary>
/// A ring above the player's finger that fills clockwise. It shows how long the player has to hold an element of the map to change its
/// look.
/// </summary>
public sealed class HoldRing(Camera camera) : Component
{
    const float HeightAboveFinger = 150, Radius = 80;

    SceneObject ring = null!, rightFilling = null!, leftFilling = null!;

    public bool IsShown => ring.Active;

    protected override void Created()
    {
        ring = new SceneObject("ring", Object) { Active = false };
        ring.Add(new Sprite(Run.Get<Pictures>().Of("hold-ring")));
        rightFilling = MakeHalf(new(0, -Radius, Radius, Radius), isRight: true);
        leftFilling = MakeHalf(new(-Radius, -Radius, 0, Radius), isRight: false);
    }

    /// <summary>
    /// Makes the filling for one half of the ring. At first it lies on the opposite side, outside the visible area, and
    /// <see cref="Fill"/> turns it into view.
    /// </summary>
    SceneObject MakeHalf(SKRect visibleArea, bool isRight)
    {
        var half = new SceneObject("half", ring).Add(new Block { ClipArea = visibleArea });
        var filling = new SceneObject("filling", half.Object);
        filling.Add(new Sprite(Run.Get<Pictures>().Of("hold-ring-fill")) { FilledShare = .5f, FillsFromRight = !isRight });
        return filling;
    }

    public void Show(Vector2 pixel, double seconds)
    {
        ring.StopMotion();
        ring.WorldPosition = camera.ToWorld(pixel);
        ring.Position = new(ring.Position.X, ring.Position.Y + HeightAboveFinger, 0);
        ring.Active = true;
        ring.Scale = new(.5f, .5f, 1);
        ring.ScaleTo(1, .15).With(Ease.OutBack);
        Fill(0);
        ring.Animate(0, 1, seconds, Fill).With(Ease.Linear);
    }

    void Fill(double share)
    {
        // The right half of the ring is filled first, and then the left half.
        rightFilling.Angle = -360 * (float)Math.Min(share, .5);
        leftFilling.Angle = -360 * (float)Math.Max(share - .5, 0);
    }

    public void Hide() => ring.Active = false;
}
