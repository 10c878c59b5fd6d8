using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// The camera of the map. The player, scenes and pickers move it. Its position and size are saved between visits to the map.
/// </summary>
public sealed class MapCameraController(Camera mapCamera, Camera secondCamera) : Component
{
    public const float NearestSize = 3.6f, FarthestSize = 12, UsualSize = 6.88f;
    const string PositionKey = "MapCamera_Pos", SizeKey = "MapCamera_Size";  // SAVE: don't change these keys
    const float TinyDistance = .1f, BubbleScaleNear = .4f, BubbleScaleFar = .5f;
    const double MoveToItemSeconds = 1.5, BackOffSeconds = 1.2;

    readonly CameraBounds bounds = new();
    CameraHand hand = null!;
    Tween? positionTween, sizeTween;

    /// <summary>The size that was set. The real size is smaller if the painted ground wouldn't fill the screen.</summary>
    float zoom = UsualSize;

    public Camera MapCamera => mapCamera;

    /// <summary>
    /// Moves together with the map's camera and has the same size. Whatever lies in front of the town, such as the ring over a finger, is
    /// attached to it.
    /// </summary>
    public Camera SecondCamera => secondCamera;

    /// <summary>
    /// The position that was set. The camera itself stands somewhere else if unpainted ground would be visible from there.
    /// </summary>
    public Vector3 Position { get; private set; }

    /// <summary>How far the camera has zoomed out: 0 if it is as near as the player can zoom, 1 if it is as far.</summary>
    public float ZoomShare => Math.Clamp((zoom - NearestSize) / (FarthestSize - NearestSize), 0, 1);

    /// <summary>The scale of speech bubbles on the map. They are larger when the camera has zoomed out.</summary>
    public float BubbleScale => float.Lerp(BubbleScaleNear, BubbleScaleFar, ZoomShare);

    /// <summary>How many callers currently block the camera. If it isn't 0, the player can't move it.</summary>
    public int BlockedUserCameraMovement { get; private set; }

    /// <summary>Whether the player has touched the map with two fingers. It stays true until their next swipe.</summary>
    public bool IsPinching => hand.IgnoresNextSwipe;

    /// <summary>Whether neither the player nor an animation moves the camera.</summary>
    public bool IsAtRest => !hand.IsMoving && IsOver(positionTween) && IsOver(sizeTween);

    static bool IsOver(Tween? tween) => tween == null || tween.IsOver;

    /// <summary>From here, the camera looks at the fountain in the middle of the town.</summary>
    static Vector3 DefaultPosition => MapSpace.CameraOver(MapSpace.ToWorld(0, 0));

    public static MapCameraController AddTo(SceneObject root)
    {
        var cameraObject = new SceneObject("camera", root) { Rotation = MapSpace.CameraTurn };
        var mapCamera = cameraObject.Add(new Camera { CanBeDragged = true });
        var secondCamera = new SceneObject("second camera", cameraObject).Add(new Camera { On = false });
        return cameraObject.Add(new MapCameraController(mapCamera, secondCamera));
    }

    protected override void Created()
    {
        MetaContainer.MapCameraController = this;
        hand = Object.Add(new CameraHand(this));
        Run.Get<Screen>().Changed += UpdateCameras;
        LoadCamera();
    }

    protected override void Destroyed() => Run.Get<Screen>().Changed -= UpdateCameras;

    /// <summary>When another map is shown, its bounds apply at once.</summary>
    protected override void LateFrame()
    {
        if (bounds.LoadIfMapChanged(ActiveMapStorage.CurrentActiveMap)) MoveTo(bounds.InsideBox(Position, ZoomShare));
    }

    public void LoadCamera()
    {
        var position = PlayerPrefHelper.GetVector(PositionKey);
        bounds.LoadIfMapChanged(ActiveMapStorage.CurrentActiveMap);
        SetSize(Math.Max(Run.Get<Prefs>().Number(SizeKey, UsualSize), NearestSize));
        MoveTo(bounds.InsideBox(position == default ? DefaultPosition : position, ZoomShare));
    }

    public void SaveCamera()
    {
        PlayerPrefHelper.SetVector(PositionKey, Position);
        Run.Get<Prefs>().Set(SizeKey, zoom);
        Run.Get<Prefs>().Save();
    }

    public float GetZoom() => zoom;
    public void ResetDefaultPos() => SetPosition(DefaultPosition);
    public void SetCameraCenter(Vector3 center) => SetPosition(MapSpace.CameraOver(center));

    public void SetPosition(Vector3 camPos, float delay = 0)
    {
        if (delay > 0) Later(delay, camPos, JumpTo);
        else JumpTo(camPos);
    }

    /// <param name="size">A size of 0 or less is ignored.</param>
    public void SetSize(float size, float delay = 0)
    {
        if (delay > 0) Later(delay, size, JumpTo);
        else JumpTo(size);
    }

    /// <summary>
    /// PERF: this is a method of its own, because otherwise the calls without a delay would also allocate a closure. Some come in every
    /// frame.
    /// </summary>
    void Later<T>(float delay, T goal, Action<T> jump) => Object.Later(delay, () => jump(goal));

    void JumpTo(Vector3 position)
    {
        hand.StopGliding();  // the camera can still be gliding after a swipe
        MoveTo(position);
    }

    void JumpTo(float size)
    {
        hand.StopZooming();  // the player's last zoom can still be running
        Zoom(size);
    }

    public void AnimatePosition(Vector3 camPos, double duration, Ease ease, double delay = 0, Action? onFinished = null)
    {
        Vector3? start = null;
        hand.StopGliding();  // the camera can still be gliding after a swipe
        positionTween = Object.Animate(0, 1, duration, MoveToShare).With(ease).After(delay).OnEnd(() => onFinished?.Invoke());

        void MoveToShare(double share)
        {
            start ??= Position;  // read after the delay, because the camera may have moved meanwhile
            MoveTo(Vector3.Lerp(start.Value, camPos, (float)share));
        }
    }

    /// <param name="endSize">With 0 or less, the size stays the same during the whole animation.</param>
    public void AnimateSize(
        bool hasStartSize, float startSize, float endSize, double duration, Ease ease, double delay = 0, Action? onFinished = null)
    {
        hand.StopZooming();  // the player's last zoom can still be running
        sizeTween = Object.Animate(
                () => hasStartSize && startSize > 0 ? startSize : zoom,
                size => Zoom(endSize > 0 ? (float)size : 0),
                endSize,
                duration)
            .With(ease).After(delay).OnEnd(() => onFinished?.Invoke());
    }

    /// <summary>Moves the camera to the element for which the player chooses a look, or back from it.</summary>
    public void SetCameraOnMapItem(Vector3 camPos, float camSize)
    {
        KillTween();
        AnimateSize(hasStartSize: false, startSize: 0, camSize, MoveToItemSeconds, Ease.OutExpo);
        AnimatePosition(camPos, MoveToItemSeconds, Ease.OutExpo);
    }

    /// <summary>
    /// Called after a scene. Zooms out if the scene has zoomed in further than the player can, so that more of the town is visible.
    /// </summary>
    public void BackOffToPlayersRange()
    {
        if (zoom < NearestSize) AnimateSize(hasStartSize: false, startSize: 0, NearestSize, BackOffSeconds, Ease.InOutSine);
    }

    /// <summary>Moves the camera by a distance that nobody notices, so that everything that reacts to a moved camera is updated.</summary>
    public void ChillyMoveCamera() => SetPosition(Position + new Vector3(TinyDistance));

    public void KillTween()
    {
        positionTween?.Kill();
        sizeTween?.Kill();
    }

    /// <summary>Ends a running animation of the camera, but not while the player is kept from moving the camera.</summary>
    public void ForceKillTween()
    {
        if (BlockedUserCameraMovement == 0) KillTween();
    }

    /// <summary>Ends a glide after a swipe, so that it doesn't move the camera away from a position that is set now.</summary>
    public void FixConstraint() => hand.StopGliding();

    /// <summary>Ends a zoom by the player, so that it doesn't change a size that is set now.</summary>
    public void ResetZoom() => hand.StopZooming();

    /// <summary>Ends what the player's last swipe or zoom still does. The camera stays where it is.</summary>
    public void StopGlideAndZoom()
    {
        FixConstraint();
        ResetZoom();
    }

    public void IncreaseBlockUserCanMoveCamera() => BlockedUserCameraMovement++;
    public void DecreaseBlockUserCanMoverCamera() => BlockedUserCameraMovement = Math.Max(0, BlockedUserCameraMovement - 1);

    /// <summary>Moves the camera for the player, but not out of the map's bounds.</summary>
    internal void Pan(Vector3 distance) => MoveTo(bounds.LimitMove(Object.Position, Object.Position + distance, ZoomShare));

    internal void Zoom(float size)
    {
        if (size > 0) zoom = size;
        UpdateCameras();
    }

    void MoveTo(Vector3 position)
    {
        Position = position;
        UpdateCameras();
    }

    void UpdateCameras()
    {
        float size = Math.Min(zoom, bounds.LargestSize(Run.Get<Screen>().Size));
        secondCamera.Size = size;
        mapCamera.Size = size;
        Object.Position = bounds.OverPaintedGround(Position, mapCamera.ViewSize);
    }
}
