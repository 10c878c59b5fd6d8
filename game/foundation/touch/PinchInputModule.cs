using System.Numerics;

namespace Wemble.Foundation;

/// <summary>Receives the pinches of a <see cref="PinchInputModule"/>. Both components must be on the same object.</summary>
public interface IPinchHandler
{
    void OnPinchStart();
    void OnPinchEnd();

    /// <param name="delta">By how many pixels the distance of the two fingers has grown. Negative if they came closer.</param>
    void OnPinchZoom(float delta);
}

/// <summary>
/// Recognises pinches with two fingers on the object's area. While a third finger touches the area, the pinch has no effect. If the first
/// finger is lifted, the player must lift all fingers before the next pinch.
/// </summary>
public sealed class PinchInputModule : Component
{
    const int None = -1;

    /// <summary>The component that receives the pinches.</summary>
    IPinchHandler? needsUs;

    /// <summary>How many fingers touch the area.</summary>
    int kountFingersDown;

    /// <summary>The ids of the two fingers that pinch.</summary>
    int currentFirstFinger = None, currentSecondFinger = None;
    Vector2 positionFirst, positionSecond;

    /// <summary>The distance of the two fingers, and how much it has grown with the last movement.</summary>
    float previousDistance, delta;
    bool pinching;

    protected override void Created()
    {
        needsUs = Object.Find<IPinchHandler>();
        var area = Object.Find<DragArea>() ?? Object.Add<DragArea>();
        area.Began += OnFingerDown;
        area.Dragged += OnFingerMoved;
        area.Released += OnFingerLifted;
    }

    void OnFingerDown(Finger finger)
    {
        kountFingersDown++;
        if (kountFingersDown == 1 && currentFirstFinger == None)
        {
            currentFirstFinger = finger.Id;
            positionFirst = finger.At;
            return;
        }

        bool isSecondFinger = kountFingersDown == 2 && currentFirstFinger != None && currentSecondFinger == None;
        if (isSecondFinger) StartPinch(finger);
    }

    void StartPinch(Finger second)
    {
        currentSecondFinger = second.Id;
        positionSecond = second.At;
        UpdateDistance();
        pinching = true;
        needsUs?.OnPinchStart();
    }

    void OnFingerMoved(Finger finger)
    {
        if (finger.Id == currentFirstFinger) positionFirst = finger.At;
        else if (finger.Id == currentSecondFinger) positionSecond = finger.At;
        else return;
        UpdateDistance();
        if (pinching && kountFingersDown == 2) needsUs?.OnPinchZoom(delta);
    }

    void OnFingerLifted(Finger finger)
    {
        kountFingersDown--;
        if (finger.Id == currentFirstFinger) currentFirstFinger = None;
        else if (finger.Id == currentSecondFinger) currentSecondFinger = None;
        else return;
        if (pinching) EndPinch();
    }

    void EndPinch()
    {
        pinching = false;
        needsUs?.OnPinchEnd();
    }

    void UpdateDistance()
    {
        float distance = Vector2.Distance(positionFirst, positionSecond);
        delta = distance - previousDistance;
        previousDistance = distance;
    }
}
