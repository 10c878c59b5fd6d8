using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The ride from one map to the other: the camera flies off, the taxi covers the screen, and the map changes behind it.</summary>
public sealed class MapSwitchLoader(MapCameraController camera) : Component
{
    public const int Town = 1, Lakeside = 2;
    const double FlightSeconds = 1.5, CoveredSeconds = 1.75;

    readonly MapServices map = MapServices.Current;
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    /// <summary>The time that a switch is given behind its cover.</summary>
    public float timeToLoadMaps { get; } = 5;

    public bool IsSwitching { get; private set; }

    /// <summary>The shore of the lake, and a lawn in the town.</summary>
    static Vector3 AnimationResetPosition => MapSpace.CameraOver(MapSpace.ToWorld(12, 12));

    static LoadingCanvas Cover => MainContainer.LoadingCanvas;

    protected override void Created()
    {
        MetaContainer.MapSwitchLoader = this;
        map.SwitchMap.AddSwitchEvent(SwitchForPlayer);
    }

    protected override void Destroyed() => map.SwitchMap.RemoveSwitchEvent(SwitchForPlayer);

    protected override void Started() => Begin(PutUpSignposts());

    IEnumerator<Wait> PutUpSignposts()
    {
        yield return Wait.Until(() => map.Initializer.IsInitialized);
        while (!ScenarioMap.IsMapAvailable(Lakeside)) yield return Wait.Seconds(1);
        foreach (var signpost in map.Config<Engine_SwitchMapInteractable_Repository>().mapSwitchInteractableConfig)
            map.Visibility.SetVisibleState(signpost.mapElementConfig, true);
    }

    public void OnMapSwitchButtonClick() => SwitchForPlayer(map.Activation.GetCurrentActiveMap() == Town ? Lakeside : Town);

    void SwitchForPlayer(int mapId)
    {
        if (!state.IsMetaRunningTask && !MainContainer.PopupManager.IsAnyDialogActive()) SwitchToMap(mapId);
    }

    /// <summary>Does nothing while another switch is under way.</summary>
    public void SwitchToMap(int mapId)
    {
        if (!IsSwitching) Begin(Switch(mapId));
    }

    IEnumerator<Wait> Switch(int mapId)
    {
        var popups = MainContainer.PopupManager;
        bool hidesHud = MetaContainer.MetaHudPanel is { IsShown: true };
        using var greetingsWait = state.PopupWrapperLockers.Hold(this);
        var glass = Canvas.InFrontOf(camera.SecondCamera, layer: 20).Object;
        glass.Add(new Shade { Colour = default });
        IsSwitching = true;
        popups.IncreaseBackLocker();
        camera.IncreaseBlockUserCanMoveCamera();
        if (hidesHud) MetaContainer.MetaHudPanel!.HideHUDWithAnimation();
        try { yield return Wait.For(Ride(mapId)); }
        finally
        {
            IsSwitching = false;
            popups.DecreaseBackLocker();
            camera.DecreaseBlockUserCanMoverCamera();
            glass.Destroy();
        }
        if (hidesHud && !state.IsMetaRunningTask) MetaContainer.MetaHudPanel?.ShowHUDWithAnimation();
    }

    IEnumerator<Wait> Ride(int mapId)
    {
        foreach (string guest in StepEnd.Guests)
        {
            map.Visibility.SetVisibleState(guest, false);
            map.Database.SaveNow(guest);  // or the guest is back after a restart
        }
        camera.KillTween();
        camera.AnimatePosition(AnimationResetPosition, FlightSeconds, Ease.InOutSine);
        yield return Wait.Seconds(FlightSeconds);

        PlindoMusic.StopMusicMeta();
        Cover.LoadMapSwitchEnterAnimation(isHomeward: mapId == Town);
        yield return Wait.Seconds(CoveredSeconds);
        while (Cover.IsActive && !Cover.IsAnimationReady()) yield return Wait.Frame;

        MapAreas.DecomposeAllOf(mapId);
        if (map.Activation.GetCurrentActiveMap() != mapId) map.Activation.SwitchMap(mapId);
        camera.SaveCamera();
        yield return Wait.Seconds(timeToLoadMaps - CoveredSeconds);

        PlindoMusic.PlayMusicMeta(1);
        yield return Wait.For(Cover.HideAndWait());
    }
}
