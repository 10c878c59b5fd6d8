using System.Numerics;

namespace Wemble.Foundation;

/// <summary>
/// Receives the touches of a <see cref="SingleFingerInputModule"/>, in pixels of the screen. Both components must be on the same object.
/// </summary>
public interface ISingleFingerHandler
{
    void OnSingleFingerDown(Vector2 position);
    void OnSingleFingerUp(Vector2 position);
    void OnSingleFingerDrag(Vector2 delta);
}

/// <summary>Follows the first finger on the object's area. While a second finger touches the area too, movements are ignored.</summary>
public sealed class SingleFingerInputModule : Component
{
    const int None = -1;

    /// <summary>The component that receives the touches.</summary>
    ISingleFingerHandler? needsUs;

    /// <summary>How many fingers touch the area.</summary>
    int kountFingersDown;

    /// <summary>The id of the finger that is followed.</summary>
    int currentSingleFinger = None;

    protected override void Created()
    {
        needsUs = Object.Find<ISingleFingerHandler>();
        var area = Object.Find<DragArea>() ?? Object.Add<DragArea>();
        area.Began += Press;
        area.Dragged += Drag;
        area.Released += Lift;
    }

    void Press(Finger finger)
    {
        kountFingersDown++;
        if (kountFingersDown > 1 || currentSingleFinger != None) return;
        currentSingleFinger = finger.Id;
        needsUs?.OnSingleFingerDown(finger.At);
    }

    void Drag(Finger finger)
    {
        if (finger.Id == currentSingleFinger && kountFingersDown == 1) needsUs?.OnSingleFingerDrag(finger.Moved);
    }

    void Lift(Finger finger)
    {
        kountFingersDown--;
        if (finger.Id != currentSingleFinger) return;
        currentSingleFinger = None;
        needsUs?.OnSingleFingerUp(finger.At);
    }
}
