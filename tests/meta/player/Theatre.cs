using System.Numerics;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Tests.Meta;

/// <summary>An open map after the story's first scene. Tests create their own steps and play them here.</summary>
sealed class Theatre : MapScene
{
    public const int MadeUp = 29999;
    public const string Toranj = "toranj", AghaJoon = "agha-joon";

    public Theatre(Action? before = null, int at = TaskStates.FirstPaidTask, bool waits = true) : base(() =>
    {
        StoryRehearsal.StartAt(at);
        before?.Invoke();
    }, opening: true)
    {
        if (waits) Until("the map is idle", () => State.IsTaskSchedulerDone
            && State.IsMetaPopupWrapperDone && !MetaContainer.Scenery!.BlackScreen.IsShown);
    }

    public static MapServices Elements => MapServices.Current;
    public static ScenarioPlayer Player => MetaContainer.ScenarioPlayer!;
    public static MapCameraController MapCamera => MetaContainer.MapCameraController!;
    public static MetaStateModel State => MetaContainer.MetaStateModel;
    public static PreviewFeatureModel Previews => MetaContainer.PreviewFeatureModel!;

    public static Vector3 Tile(float x, float y) => MapSpace.ToWorld(x, y);
    public static TaskModel Scene(params Step[] steps) => new() { Id = MadeUp, TaskStep = [.. steps] };
    public static Step Pause(float seconds) => new() { StepDelay = seconds };

    public static Step Line(string term = "Story/KeepName") => new()
    {
        HasMapDialog = true, DialogHasLeftItem = true, DialogLeftText = term, LeftDialogueCharacter = CharactersEnum.Zozo,
    };

    public static CharacterMoveInfo Walk(string who, Vector3 from, Vector3 to) =>
        new() { EntityConfig = who, HasStartPos = true, CharacterStartPos = from, CharacterEndPos = to };

    public static CharacterInGameDialogInfo Bubble(string who, string term, float delay, float duration) =>
        new() { bubbleDialogConfig = who, text = term, delay = delay, duration = duration };

    public static Step Glide(Vector3 over, float seconds, float size = 5) => new()
    {
        HasCameraMove = true, CameraMoveHasAnimation = true, CameraEndPos = MapSpace.CameraOver(over), CameraMoveDuration = seconds,
        HasCameraZoom = true, CameraSizeHasAnimation = true, CameraEndSize = size, CameraSizeDuration = seconds,
    };

    /// <summary>Waits until a condition is true, and returns how many seconds that took.</summary>
    public double Time(string what, Func<bool> isSo)
    {
        double began = Run.Clock.Time;
        Until(what, isSo);
        return Run.Clock.Time - began;
    }
}
