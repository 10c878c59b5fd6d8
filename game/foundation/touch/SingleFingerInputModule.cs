using System.Numerics;

namespace Wemble.Foundation;

/// <summary>On the same object as a <see cref="SingleFingerInputModule"/>. Places are pixels of the screen.</summary>
public interface ISingleFingerHandler
{
    void OnSingleFingerDown(Vector2 position);
    void OnSingleFingerUp(Vector2 position);
    void OnSingleFingerDrag(Vector2 delta);
}

/// <summary>Follows the first finger on its object's area; while a second one is down nothing is dragged.</summary>
public sealed class SingleFingerInputModule : Component
{
    const int None = -1;

    ISingleFingerHandler? needsUs;
    int currentSingleFinger = None, kountFingersDown;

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
        if (kountFingersDown++ > 0 || currentSingleFinger != None) return;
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
