using System.Numerics;

namespace Wemble.Clan;

/// <summary>Hides its part at a touch anywhere else.</summary>
sealed class TouchDetector : Component
{
    /// <summary>The part is hidden until its object is made active.</summary>
    public static T Hiding<T>(T part) where T : Component
    {
        part.Object.Add(new TouchDetector());
        part.Object.Active = false;
        return part;
    }

    protected override void Enabled()
    {
        Run.Get<Touch>().CameDown += HideUnlessInside;
        Object.Scale = new(.6f, .6f, 1);
        Object.ScaleTo(1, .2).With(Ease.OutBack);
    }

    protected override void Disabled() => Run.Get<Touch>().CameDown -= HideUnlessInside;

    void HideUnlessInside(Finger finger)
    {
        if (IsGone) return;
        Vector2 away = Vector2.Abs(this.PlaceOf(finger)) * 2, size = this.Seat().Size;
        if (away.X > size.X || away.Y > size.Y) Object.Active = false;
    }
}
