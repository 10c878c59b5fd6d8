using Wemble.Foundation;
using Wemble.Host;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>What a scene has beside the town: the panel, the close-up, the dark, the music, and the map taken out of the player's hands.</summary>
public sealed class SceneScenery : Component
{
    public required DialogController Panel { get; init; }
    public required TaskCutSceneController CloseUp { get; init; }

    public DayController Dark => MetaContainer.MetaGameController!.DayController;

    protected override void Created() => MetaContainer.Scenery = this;

    protected override void Destroyed() => ReadAhead([]);

    /// <summary>The panel, who stands in it and the close-ups, so that no step waits for a picture. Those of the scene before may go.</summary>
    public void ReadAhead(List<Step> steps)
    {
        if (!Run.Setup.RealTime) return;
        var pictures = Run.Get<Pictures>();
        var people = steps.FindAll(step => step.HasMapDialog)
            .SelectMany(step => new[] { step.LeftDialogueCharacter, step.RightDialogueCharacter, step.DialogLeftExtera, step.DialogRightExtera })
            .Distinct().Select(person => TaskEditorParameter.Current.Of(person)?.CharImage).OfType<string>();
        var groups = people.Select(puppet => $"people/{puppet}").Concat(steps.Count > 0 ? ["dialogue"] : []);
        var closeUps = steps.FindAll(step => step.hasCutSceneImage && pictures.Has(step.cutSceneImage)).Select(step => pictures.Of(step.cutSceneImage));
        Run.Watch(pictures.KeepReady([.. groups.SelectMany(pictures.InGroup), .. closeUps]), "reading a scene's pictures");
    }

    /// <summary>Lowers the music for so long. The last one who asks says when it is back.</summary>
    public void Hush(float seconds)
    {
        PlindoMusic.SetVolumeMeta(0);
        Object.StopMotion(this);
        Object.Later(seconds, () => PlindoMusic.SetVolumeMeta(1)).Named(this);
    }

    /// <summary>No counters, no dragging, no holding, no Escape.</summary>
    public static void TakeMap()
    {
        MetaContainer.MetaHudPanel?.Hide();
        MetaContainer.MapCameraController!.KillTween();
        MetaContainer.MapCameraController.IncreaseBlockUserCanMoveCamera();
        MapServices.Current.Selection.LockSelection();
        MainContainer.PopupManager.IncreaseBackLocker();
    }

    public static void GiveMapBack()
    {
        MainContainer.PopupManager.DecreaseBackLocker();
        MapServices.Current.Selection.UnLockSelection();
        MetaContainer.MapCameraController!.DecreaseBlockUserCanMoverCamera();
        MetaContainer.MetaHudPanel?.ShowHUDWithAnimation();
    }
}
