using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// The player's hand on the camera: drag and swipe, wheel and pinch, arrows and keys. The pose is stored when the move has ended.
/// </summary>
sealed class CameraHand(MapCameraController camera) : Component
{
    const float ShortestSwipe = 1, GlideLength = 3, GlideDamping = 3, ZoomDamping = 14;
    const float ViewsASecond = 1.1f, KeyZoomASecond = 2.4f;
    const double SwipeSeconds = .5;

    // Easing must really end: a hold only counts while the camera stands exactly still.
    const float NearEnough = .004f;

    DragArea ground = null!;
    Vector2 held, swipeFrom, zoomAbout;
    Vector3 glide;
    float? zoomGoal;
    double swipeBegan;
    bool hasMoved, isKeyHeld;

    /// <summary>Two fingers were down; the next swipe is only their parting and does not glide.</summary>
    public bool IsPinching { get; private set; }

    public bool IsMoving => glide != default || zoomGoal != null || isKeyHeld || ground.Fingers.Count > 0;

    bool IsBlocked => camera.BlockedUserCameraMovement > 0;
    Camera Lens => camera.MapCamera;

    protected override void Created()
    {
        ground = Object.Add(new DragArea());
        ground.Began += Grab;
        ground.Dragged += _ => Drag();
        ground.Released += Release;
        ground.Pinched += Pinch;
        Run.Get<Touch>().CameDown += Catch;
    }

    protected override void Destroyed() => Run.Get<Touch>().CameDown -= Catch;

    public void StopGliding() => glide = default;
    public void StopZooming() => zoomGoal = null;

    /// <summary>Also a finger on a thing stops the town.</summary>
    void Catch(Finger _) => StopGliding();

    Vector2 Middle => ground.Fingers is [var one, var other, ..] ? (one.At + other.At) / 2 : ground.Fingers[0].At;

    void Grab(Finger finger)
    {
        swipeFrom = held = ground.Fingers.Count == 1 ? finger.From : Middle;
        swipeBegan = Clock.Real;
        IsPinching |= ground.Fingers.Count == 2;
    }

    void Drag()
    {
        if (!IsBlocked && held != Middle) Pan(Lens.ToWorld(held) - Lens.ToWorld(Middle));
        held = Middle;
    }

    void Release(Finger finger)
    {
        if (ground.Fingers.Count > 0)
        {
            swipeFrom = held = Middle;
            return;
        }
        var swipe = Lens.ToWorld(swipeFrom) - Lens.ToWorld(finger.At);
        if (IsBlocked || swipe.Length() < ShortestSwipe) return;
        if (!IsPinching) glide = Vector3.Normalize(swipe) * GlideLength;
        IsPinching = false;
    }

    void Pinch(float factor)
    {
        if (IsBlocked) return;
        if (ground.Fingers.Count == 2) ZoomTo(Allowed(camera.GetZoom() / factor), Middle);
        else EaseZoom(factor, Run.Get<Touch>().Mouse);
    }

    void EaseZoom(float factor, Vector2? about)
    {
        zoomGoal = Allowed((zoomGoal ?? camera.GetZoom()) / factor);
        zoomAbout = about ?? Run.Get<Screen>().Size / 2;
    }

    static float Allowed(float size) => Math.Clamp(size, MapCameraController.NearestSize, MapCameraController.FarthestSize);

    /// <summary>What is seen at that pixel stays there.</summary>
    void ZoomTo(float size, Vector2 pixel)
    {
        var before = Lens.ToWorld(pixel);
        camera.Zoom(size);
        Pan(before - Lens.ToWorld(pixel));
    }

    void Pan(Vector3 by)
    {
        camera.ForceKillTween();
        camera.Pan(by);
        hasMoved = true;
    }

    protected override void Frame()
    {
        float seconds = (float)Clock.RealDelta;
        if (IsBlocked) (glide, zoomGoal) = (default, null);
        if (ground.Fingers.Count > 0 && Clock.Real - swipeBegan > SwipeSeconds) (swipeFrom, swipeBegan) = (Middle, Clock.Real);
        isKeyHeld = !IsBlocked && MainContainer.PopupManager?.IsAnyDialogActive() != true && ReadKeys(seconds);
        Glide(seconds);
        Zoom(seconds);
        if (!hasMoved || IsMoving) return;
        hasMoved = false;
        camera.SaveCamera();
    }

    bool ReadKeys(float seconds)
    {
        var keys = Run.Get<Keys>();
        var way = MapSpace.Right * (keys.Way(EditKey.Left, EditKey.Right) + keys.Way(EditKey.A, EditKey.D))
            + MapSpace.Up * (keys.Way(EditKey.Down, EditKey.Up) + keys.Way(EditKey.S, EditKey.W));
        int nearer = keys.Way(EditKey.Minus, EditKey.Plus);
        if (way != default) Pan(Vector3.Normalize(way) * Lens.View.Y * ViewsASecond * seconds);
        if (nearer != 0) EaseZoom(MathF.Pow(KeyZoomASecond, nearer * seconds), null);
        return way != default || nearer != 0;
    }

    void Glide(float seconds)
    {
        if (glide == default) return;
        var left = glide.Length() < NearEnough * 10 ? default : glide * MathF.Exp(-GlideDamping * seconds);
        Pan(glide - left);
        glide = left;
    }

    void Zoom(float seconds)
    {
        if (zoomGoal is not { } goal) return;
        float size = float.Lerp(goal, camera.GetZoom(), MathF.Exp(-ZoomDamping * seconds));
        if (Math.Abs(size - goal) < NearEnough) (size, zoomGoal) = (goal, null);
        ZoomTo(size, zoomAbout);
    }
}
