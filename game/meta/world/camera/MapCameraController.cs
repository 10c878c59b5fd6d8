using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Where the map is seen from and how near: moved by the player's hand, by scenes and by pickers, and kept between visits.
/// </summary>
public sealed class MapCameraController(Camera mapCamera, Camera secondCamera) : Component
{
    public const float NearestSize = 3.6f, FarthestSize = 12, UsualSize = 6.88f;
    const string PlaceKey = "MapCamera_Pos", SizeKey = "MapCamera_Size";  // SAVE:
    const float Nudge = .1f;
    const double ToItemSeconds = 1.5, BackOffSeconds = 1.2;

    readonly CameraBounds bounds = new();
    CameraHand hand = null!;
    Tween? positionTween, sizeTween;
    float zoom = UsualSize;

    public Camera MapCamera => mapCamera;

    /// <summary>Goes with the map's camera at the same size. Marks that lie over the town hang on it.</summary>
    public Camera SecondCamera => secondCamera;

    /// <summary>Where it was sent. It stands elsewhere only if unpainted ground would be seen from there.</summary>
    public Vector3 Position { get; private set; }

    /// <summary>0: as near as the player can come; 1: as far.</summary>
    public float ZoomShare => Math.Clamp((zoom - NearestSize) / (FarthestSize - NearestSize), 0, 1);

    /// <summary>Above 0 the player can't move it.</summary>
    public int BlockedUserCameraMovement { get; private set; }

    public bool IsPinching => hand.IsPinching;

    /// <summary>Nothing glides, eases or flies.</summary>
    public bool IsAtRest => !hand.IsMoving && positionTween is not { IsOver: false } && sizeTween is not { IsOver: false };

    static Vector3 OverTheFountain => MapSpace.CameraOver(MapSpace.ToWorld(0, 0));

    public static MapCameraController AddTo(SceneObject root)
    {
        var o = new SceneObject("camera", root) { Rotation = MapSpace.CameraTurn };
        var lens = o.Add(new Camera { Roams = true });
        return o.Add(new MapCameraController(lens, new SceneObject("second camera", o).Add(new Camera { On = false })));
    }

    protected override void Created()
    {
        MetaContainer.MapCameraController = this;
        hand = Object.Add(new CameraHand(this));
        Run.Get<Screen>().Changed += Stand;
        LoadCamera();
    }

    protected override void Destroyed() => Run.Get<Screen>().Changed -= Stand;

    /// <summary>Whoever changes the map, the bounds follow.</summary>
    protected override void LateFrame()
    {
        if (bounds.Follow(ActiveMapStorage.CurrentActiveMap)) Put(bounds.Inside(Position, ZoomShare));
    }

    public void LoadCamera()
    {
        var place = PlayerPrefHelper.GetVector(PlaceKey);
        bounds.Follow(ActiveMapStorage.CurrentActiveMap);
        SetSize(Math.Max(Run.Get<Prefs>().Number(SizeKey, UsualSize), NearestSize), 0);
        Put(bounds.Inside(place == default ? OverTheFountain : place, ZoomShare));
    }

    public void SaveCamera()
    {
        PlayerPrefHelper.SetVector(PlaceKey, Position);
        Run.Get<Prefs>().Set(SizeKey, zoom);
        Run.Get<Prefs>().Save();
    }

    public float GetZoom() => zoom;
    public void ResetDefaultPos() => SetPosition(OverTheFountain, 0);
    public void SetCameraCenter(Vector3 center) => SetPosition(MapSpace.CameraOver(center), 0);

    public void SetPosition(Vector3 camPos, float delay)
    {
        if (delay > 0) Later(delay, camPos, JumpTo);
        else JumpTo(camPos);
    }

    /// <summary>A size of 0 or less is ignored.</summary>
    public void SetSize(float size, float delay)
    {
        if (delay > 0) Later(delay, size, JumpTo);
        else JumpTo(size);
    }

    /// <summary>PERF: apart, or following a walker would make a closure in every frame.</summary>
    void Later<T>(float delay, T goal, Action<T> jump) => Object.Later(delay, () => jump(goal));

    void JumpTo(Vector3 place)
    {
        FixConstraint();
        Put(place);
    }

    void JumpTo(float size)
    {
        ResetZoom();
        Zoom(size);
    }

    public void AnimatePosition(Vector3 camPos, double duration, Ease ease, double delay = 0, Action? onFinished = null)
    {
        Vector3? from = null;
        FixConstraint();
        positionTween = Object.Value(0, 1, duration, part => Put(part == 1 ? camPos : Vector3.Lerp(from ??= Position, camPos, (float)part)))
            .With(ease).After(delay).OnEnd(() => onFinished?.Invoke());
    }

    public void AnimateSize(bool hasStartSize, float startSize, float endSize, double duration, Ease ease, double delay = 0, Action? onFinished = null)
    {
        ResetZoom();
        sizeTween = Object.Value(() => hasStartSize && startSize > 0 ? startSize : zoom, size => Zoom(endSize > 0 ? (float)size : 0), endSize, duration)
            .With(ease).After(delay).OnEnd(() => onFinished?.Invoke());
    }

    /// <summary>To what the player is choosing a look for, or back from it.</summary>
    public void SetCameraOnMapItem(Vector3 camPos, float camSize)
    {
        KillTween();
        AnimateSize(hasStartSize: false, 0, camSize, ToItemSeconds, Ease.OutExpo);
        AnimatePosition(camPos, ToItemSeconds, Ease.OutExpo);
    }

    /// <summary>A scene may end nearer than the player can come alone, where they would see next to nothing of the town.</summary>
    public void BackOffToPlayersRange()
    {
        if (zoom < NearestSize) AnimateSize(hasStartSize: false, 0, NearestSize, BackOffSeconds, Ease.InOutSine);
    }

    /// <summary>Too little to be seen, but whatever waits for the camera to move looks again.</summary>
    public void ChillyMoveCamera() => SetPosition(Position + new Vector3(Nudge), 0);

    public void KillTween()
    {
        positionTween?.Kill();
        sizeTween?.Kill();
    }

    /// <summary>Leaves the moves of whoever blocks the camera alone.</summary>
    public void ForceKillTween()
    {
        if (BlockedUserCameraMovement == 0) KillTween();
    }

    /// <summary>What is left of a glide must not carry the camera off from where it was put.</summary>
    public void FixConstraint() => hand.StopGliding();
    public void ResetZoom() => hand.StopZooming();

    public void IncreaseBlockUserCanMoveCamera() => BlockedUserCameraMovement++;
    public void DecreaseBlockUserCanMoverCamera() => BlockedUserCameraMovement = Math.Max(0, BlockedUserCameraMovement - 1);

    /// <summary>The player's move, as far as the map lets them go.</summary>
    internal void Pan(Vector3 by) => Put(bounds.Toward(Object.Position, Object.Position + by, ZoomShare));

    internal void Zoom(float size)
    {
        if (size > 0) zoom = size;
        Stand();
    }

    void Put(Vector3 place)
    {
        Position = place;
        Stand();
    }

    void Stand()
    {
        mapCamera.Size = secondCamera.Size = Math.Min(zoom, bounds.LargestSize(Run.Get<Screen>().Size));
        Object.Position = bounds.OverPaintedGround(Position, mapCamera.View);
    }
}
