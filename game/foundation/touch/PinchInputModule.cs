using System.Numerics;

namespace Wemble.Foundation;

/// <summary>On the same object as a <see cref="PinchInputModule"/>.</summary>
public interface IPinchHandler
{
    void OnPinchStart();
    void OnPinchEnd();

    /// <param name="delta">In pixels; positive: the fingers moved apart.</param>
    void OnPinchZoom(float delta);
}

/// <summary>Follows the first two fingers that drag on its object's area. After a pinch a new one begins only when all fingers were lifted.</summary>
public sealed class PinchInputModule : Component
{
    const int None = -1;

    IPinchHandler? needsUs;
    int currentFirstFinger = None, currentSecondFinger = None, kountFingersDown;
    Vector2 positionFirst, positionSecond;
    float previousDistance, delta;
    bool pinching;

    protected override void Created()
    {
        needsUs = Object.Find<IPinchHandler>();
        var area = Object.Find<DragArea>() ?? Object.Add<DragArea>();
        area.Began += Begin;
        area.Dragged += Drag;
        area.Released += End;
    }

    void Begin(Finger finger)
    {
        int before = kountFingersDown++;
        if (before == 0 && currentFirstFinger == None) (currentFirstFinger, positionFirst) = (finger.Id, finger.At);
        else if (before == 1 && currentFirstFinger != None && currentSecondFinger == None) StartPinch(finger);
    }

    void StartPinch(Finger second)
    {
        (currentSecondFinger, positionSecond) = (second.Id, second.At);
        FigureDelta();
        pinching = true;
        needsUs?.OnPinchStart();
    }

    void Drag(Finger finger)
    {
        if (finger.Id == currentFirstFinger) positionFirst = finger.At;
        else if (finger.Id == currentSecondFinger) positionSecond = finger.At;
        else return;
        FigureDelta();
        if (pinching && kountFingersDown == 2) needsUs?.OnPinchZoom(delta);
    }

    void End(Finger finger)
    {
        kountFingersDown--;
        if (finger.Id == currentFirstFinger) currentFirstFinger = None;
        else if (finger.Id == currentSecondFinger) currentSecondFinger = None;
        else return;
        if (!pinching) return;
        pinching = false;
        needsUs?.OnPinchEnd();
    }

    void FigureDelta()
    {
        float distance = Vector2.Distance(positionFirst, positionSecond);
        delta = distance - previousDistance;
        previousDistance = distance;
    }
}
