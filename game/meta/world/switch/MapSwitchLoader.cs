using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Switches between the two maps. The camera flies away, an animation with a taxi covers the screen, and the map changes behind it.
/// </summary>
public sealed class MapSwitchLoader(MapCameraController camera) : Component
{
    public const int Town = 1, Lakeside = 2;
    const double FlightSeconds = 1.5, SecondsBeforeMapChanges = 1.75, SecondsAfterMapChanges = 3.25;

    readonly MapServices map = MapServices.Current;
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    /// <summary>How many seconds the taxi animation covers the screen, so that the new map can load.</summary>
    public float timeToLoadMaps { get; } = (float)(SecondsBeforeMapChanges + SecondsAfterMapChanges);

    public bool IsSwitching { get; private set; }

    /// <summary>
    /// What the player sees first after a switch. No buildings stand there: at the lakeside it is the shore, in the town a lawn.
    /// </summary>
    static Vector3 ArrivalPlace => MapSpace.CameraOver(MapSpace.ToWorld(12, 12));

    static LoadingCanvas LoadingCanvas => MainContainer.LoadingCanvas;

    protected override void Created()
    {
        MetaContainer.MapSwitchLoader = this;
        map.SwitchMap.AddSwitchEvent(SwitchForPlayer);
    }

    protected override void Destroyed() => map.SwitchMap.RemoveSwitchEvent(SwitchForPlayer);

    protected override void Started() => Begin(ShowSignposts());

    /// <summary>Shows the signposts that lead to the other map as soon as the story has opened it.</summary>
    IEnumerator<Wait> ShowSignposts()
    {
        yield return Wait.Until(() => map.Initializer.IsInitialized);
        while (!ScenarioMap.IsMapAvailable(Lakeside)) yield return Wait.Seconds(1);
        foreach (var signpost in map.Config<Engine_SwitchMapInteractable_Repository>().mapSwitchInteractableConfig)
            map.Visibility.SetVisibleState(signpost.mapElementConfig, true);
    }

    public void OnMapSwitchButtonClick()
    {
        int otherMap = map.Activation.GetCurrentActiveMap() == Town ? Lakeside : Town;
        SwitchForPlayer(otherMap);
    }

    /// <summary>Called when the player taps the button or a signpost. Does nothing during a scene or while a dialog is open.</summary>
    void SwitchForPlayer(int mapId)
    {
        bool isBusy = state.IsMetaRunningTask || MainContainer.PopupManager.IsAnyDialogActive();
        if (!isBusy) SwitchToMap(mapId);
    }

    /// <summary>Switches to a map. Does nothing if another switch is already running.</summary>
    public void SwitchToMap(int mapId)
    {
        if (!IsSwitching) Begin(Switch(mapId));
    }

    IEnumerator<Wait> Switch(int mapId)
    {
        var popups = MainContainer.PopupManager;
        bool hidesHud = MetaContainer.MetaHudPanel is { IsShown: true };
        using var greetingsLock = state.PopupWrapperLockers.Hold(this);  // no dialogs open by themselves meanwhile

        // An invisible shade in front of the map, so that the player can't touch anything.
        var touchBlocker = Canvas.InFrontOf(camera.SecondCamera, layer: 20).Object;
        touchBlocker.Add(new Shade { Colour = default });
        IsSwitching = true;
        popups.IncreaseBackLocker();  // the back key does nothing meanwhile
        camera.IncreaseBlockUserCanMoveCamera();  // the player can't move the camera meanwhile
        if (hidesHud) MetaContainer.MetaHudPanel!.HideHUDWithAnimation();
        try { yield return Wait.For(ChangeMapBehindAnimation(mapId)); }
        finally
        {
            IsSwitching = false;
            popups.DecreaseBackLocker();
            camera.DecreaseBlockUserCanMoverCamera();
            touchBlocker.Destroy();
        }
        if (hidesHud && !state.IsMetaRunningTask) MetaContainer.MetaHudPanel?.ShowHUDWithAnimation();
    }

    IEnumerator<Wait> ChangeMapBehindAnimation(int mapId)
    {
        foreach (string character in TownChanges.CharactersHiddenByMapSwitch)
        {
            map.Visibility.SetVisibleState(character, false);
            map.Database.SaveNow(character);  // otherwise the character would be visible again after a restart
        }

        // The camera already flies to its place on the new map. Both maps have the same coordinates.
        camera.KillTween();
        camera.AnimatePosition(ArrivalPlace, FlightSeconds, Ease.InOutSine);
        yield return Wait.Seconds(FlightSeconds);

        PlindoMusic.StopMusicMeta();
        LoadingCanvas.LoadMapSwitchEnterAnimation(isHomeward: mapId == Town);
        yield return Wait.Seconds(SecondsBeforeMapChanges);
        while (LoadingCanvas.IsActive && !LoadingCanvas.IsAnimationReady()) yield return Wait.Frame;

        MapAreas.LoadAllAreasOf(mapId);
        if (map.Activation.GetCurrentActiveMap() != mapId) map.Activation.SwitchMap(mapId);
        camera.SaveCamera();
        yield return Wait.Seconds(SecondsAfterMapChanges);

        yield return Wait.For(LoadingCanvas.HideAndWait());
        PlindoMusic.PlayMusicMeta(targetVolume: 1);
    }
}
