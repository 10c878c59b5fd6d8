using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Moves and zooms the camera when the player drags or swipes the map, turns the wheel, pinches with two fingers, or presses keys. When the
/// camera has come to rest, its position is saved.
/// </summary>
sealed class CameraHand(MapCameraController camera) : Component
{
    const float MinSwipeLength = 1, GlideLength = 3, GlideDamping = 3, ZoomDamping = 14;

    /// <summary>How fast the camera moves while an arrow key is held.</summary>
    const float ScreenHeightsPerSecond = 1.1f;
    const float KeyZoomPerSecond = 2.4f;
    const double MaxSwipeSeconds = .5;

    // When less than this remains, a zoom or glide ends. It must really end, because the player can hold an element only while the camera
    // stands still.
    const float ZoomEndDistance = .004f, GlideEndDistance = ZoomEndDistance * 10;

    DragArea ground = null!;

    /// <summary>Where the fingers were in the last frame. See <see cref="FingerPoint"/>.</summary>
    Vector2 dragPoint;
    Vector2 swipeStart;
    double swipeStartTime;

    /// <summary>How far the camera still has to glide after a swipe.</summary>
    Vector3 remainingGlide;

    /// <summary>The size to which the camera is zooming. Null if it isn't zooming.</summary>
    float? targetSize;

    /// <summary>The pixel at which the map stays in its place while the camera is zooming.</summary>
    Vector2 zoomPoint;
    bool hasUnsavedMove, isKeyHeld;

    /// <summary>
    /// Set when two fingers touch the map. The next swipe then only comes from lifting them, so the camera doesn't glide after it.
    /// </summary>
    public bool IgnoresNextSwipe { get; private set; }

    public bool IsMoving => remainingGlide != default || targetSize != null || isKeyHeld || ground.Fingers.Count > 0;

    bool IsBlocked => camera.BlockedUserCameraMovement > 0;
    Camera MapCamera => camera.MapCamera;

    protected override void Created()
    {
        ground = Object.Add(new DragArea());
        ground.Began += OnFingerDown;
        ground.Dragged += _ => OnDragged();
        ground.Released += OnFingerUp;
        ground.Pinched += OnPinched;
        Run.Get<Touch>().FingerPressed += StopGlidingOnTouch;
    }

    protected override void Destroyed() => Run.Get<Touch>().FingerPressed -= StopGlidingOnTouch;

    public void StopGliding() => remainingGlide = default;
    public void StopZooming() => targetSize = null;

    /// <summary>Any touch stops a glide, also one on an element or a button.</summary>
    void StopGlidingOnTouch(Finger _) => StopGliding();

    /// <summary>The position of the finger, or the point between two fingers, in pixels.</summary>
    Vector2 FingerPoint => ground.Fingers is [var first, var second, ..] ? (first.At + second.At) / 2 : ground.Fingers[0].At;

    void OnFingerDown(Finger finger)
    {
        dragPoint = ground.Fingers.Count == 1 ? finger.From : FingerPoint;
        swipeStart = dragPoint;
        swipeStartTime = Clock.Real;
        if (ground.Fingers.Count == 2) IgnoresNextSwipe = true;
    }

    void OnDragged()
    {
        if (!IsBlocked && dragPoint != FingerPoint) Pan(MapCamera.ToWorld(dragPoint) - MapCamera.ToWorld(FingerPoint));
        dragPoint = FingerPoint;
    }

    void OnFingerUp(Finger finger)
    {
        if (ground.Fingers.Count > 0)
        {
            // One of two fingers is still down: go on from its position.
            dragPoint = FingerPoint;
            swipeStart = dragPoint;
            return;
        }
        var cameraMovement = MapCamera.ToWorld(swipeStart) - MapCamera.ToWorld(finger.At);
        bool isSwipe = cameraMovement.Length() >= MinSwipeLength;
        if (IsBlocked || !isSwipe) return;
        if (!IgnoresNextSwipe) remainingGlide = Vector3.Normalize(cameraMovement) * GlideLength;
        IgnoresNextSwipe = false;
    }

    /// <summary>Called for a pinch with two fingers and for the mouse wheel.</summary>
    void OnPinched(float factor)
    {
        if (IsBlocked) return;
        if (ground.Fingers.Count == 2) ZoomTo(ClampSize(camera.GetZoom() / factor), FingerPoint);
        else StartZoom(factor, Run.Get<Touch>().Mouse);  // the wheel turns in steps, so the camera zooms smoothly to the new size
    }

    /// <summary>Begins a smooth zoom, which <see cref="ContinueZoom"/> moves on in each frame.</summary>
    /// <param name="pixel">The pixel at which the map stays in its place. If null, it is the middle of the screen.</param>
    void StartZoom(float factor, Vector2? pixel)
    {
        targetSize = ClampSize((targetSize ?? camera.GetZoom()) / factor);
        zoomPoint = pixel ?? Run.Get<Screen>().Size / 2;
    }

    static float ClampSize(float size) => Math.Clamp(size, MapCameraController.NearestSize, MapCameraController.FarthestSize);

    /// <summary>Zooms at once. What the player sees at the given pixel stays there.</summary>
    void ZoomTo(float size, Vector2 pixel)
    {
        var before = MapCamera.ToWorld(pixel);
        camera.Zoom(size);
        Pan(before - MapCamera.ToWorld(pixel));
    }

    void Pan(Vector3 distance)
    {
        camera.ForceKillTween();
        camera.Pan(distance);
        hasUnsavedMove = true;
    }

    protected override void Frame()
    {
        float seconds = (float)Clock.RealDelta;
        if (IsBlocked)
        {
            StopGliding();
            StopZooming();
        }
        if (ground.Fingers.Count > 0) UpdateSwipeStart();
        bool canUseKeys = !IsBlocked && MainContainer.PopupManager?.IsAnyDialogActive() != true;
        isKeyHeld = canUseKeys && MoveByKeys(seconds);
        ContinueGlide(seconds);
        ContinueZoom(seconds);
        if (!hasUnsavedMove || IsMoving) return;
        hasUnsavedMove = false;
        camera.SaveCamera();
    }

    /// <summary>
    /// The camera glides on if the finger moves quickly before the player lifts it. Movement from more than half a second ago doesn't
    /// count.
    /// </summary>
    void UpdateSwipeStart()
    {
        bool isRecent = Clock.Real - swipeStartTime <= MaxSwipeSeconds;
        if (isRecent) return;
        swipeStart = FingerPoint;
        swipeStartTime = Clock.Real;
    }

    /// <returns>Whether a key is held.</returns>
    bool MoveByKeys(float seconds)
    {
        var keys = Run.Get<Keys>();
        int right = keys.DirectionOf(EditKey.Left, EditKey.Right) + keys.DirectionOf(EditKey.A, EditKey.D);
        int up = keys.DirectionOf(EditKey.Down, EditKey.Up) + keys.DirectionOf(EditKey.S, EditKey.W);
        int zoomIn = keys.DirectionOf(EditKey.Minus, EditKey.Plus);
        var direction = MapSpace.CameraRight * right + MapSpace.CameraUp * up;
        if (direction != default) Pan(Vector3.Normalize(direction) * MapCamera.ViewSize.Y * ScreenHeightsPerSecond * seconds);
        if (zoomIn != 0) StartZoom(MathF.Pow(KeyZoomPerSecond, zoomIn * seconds), pixel: null);
        return direction != default || zoomIn != 0;
    }

    void ContinueGlide(float seconds)
    {
        if (remainingGlide == default) return;
        bool isNearlyOver = remainingGlide.Length() < GlideEndDistance;
        var nextRemaining = isNearlyOver ? default : remainingGlide * MathF.Exp(-GlideDamping * seconds);
        Pan(remainingGlide - nextRemaining);
        remainingGlide = nextRemaining;
    }

    void ContinueZoom(float seconds)
    {
        if (targetSize is not { } target) return;

        // MathF.Exp(…) is the part of the distance to the target that is left after this frame.
        float size = float.Lerp(target, camera.GetZoom(), MathF.Exp(-ZoomDamping * seconds));
        if (Math.Abs(size - target) < ZoomEndDistance)
        {
            size = target;
            targetSize = null;
        }
        ZoomTo(size, zoomPoint);
    }
}
