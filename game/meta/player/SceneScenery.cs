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
        MetaContainer.MapCameraController!.IncreaseBlockUserCanMoveCamera();
        MapServices.Current.Selection.LockSelection();
        MainContainer.PopupManager.IncreaseBackLocker();
    }

    public static void GiveMapBack()
    {
        MainContainer.PopupManager.DecreaseBackLocker();
        MapServices.Current.Selection.UnLockSelection();
        MetaContainer.MapCameraController!.DecreaseBlockUserCanMoverCamera();
        MetaContainer.MetaHudPanel?.ShowWithAnimation1();
    }
}
