using System.Numerics;

namespace Wemble.Clan;

/// <summary>Hides a part, such as a small menu, when the player lifts a finger or the mouse button anywhere else.</summary>
sealed class TouchDetector : Component
{
    /// <summary>Adds the detector to a part and hides the part. To show it, set its object active.</summary>
    public static T HidesOnTouchElsewhere<T>(T part) where T : Component
    {
        part.Object.Add(new TouchDetector());
        part.Object.Active = false;
        return part;
    }

    protected override void Enabled()
    {
        Run.Get<Touch>().FingerReleased += HideUnlessInside;
        Object.Scale = new(.6f, .6f, 1);
        Object.ScaleTo(1, .2).With(Ease.OutBack);
    }

    protected override void Disabled() => Run.Get<Touch>().FingerReleased -= HideUnlessInside;

    void HideUnlessInside(Finger finger)
    {
        if (IsGone) return;
        Vector2 distanceFromMiddle = Vector2.Abs(this.PlaceOf(finger));
        Vector2 halfSize = this.Layout().Size / 2;
        if (distanceFromMiddle.X > halfSize.X || distanceFromMiddle.Y > halfSize.Y) Object.Active = false;
    }
}
