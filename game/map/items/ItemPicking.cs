using System.Numerics;
using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Shows the interface for choosing another look for an older item: the ring that fills up while the player holds the item, the picker,
/// and hints.
/// </summary>
public sealed class ItemPicking : Component
{
    const double ToastRiseSeconds = 1, ToastFadeSeconds = 1, SecondsBeforeToastFades = .3;
    const float ToastScaleNear = .4f, ToastScaleFar = .7f;

    /// <summary>The camera looks a little below the item, because the picker covers the lower part of the screen.</summary>
    const float CameraOffset = -.2f;

    Slot<ItemSelectionUiController> picker;
    double toastEndTime;

    static MapCameraController Camera => MetaContainer.MapCameraController!;

    /// <summary>Whether the picker is the top dialog, and may switch to another item.</summary>
    public bool IsOpen => picker.Value is { TakesOtherItems: true } openPicker && MainContainer.PopupManager.Top == openPicker;

    /// <summary>Whether items can't be touched at the moment.</summary>
    public bool IsLocked
    {
        get
        {
            if (MetaContainer.MetaStateModel.IsMetaRunningTask) return true;
            if (MetaContainer.MapSwitchLoader!.IsSwitching) return true;
            return MainContainer.PopupManager.IsAnyDialogActive() && !IsOpen;
        }
    }

    /// <summary>Shows a ring that fills up in the given time. It is hidden when the returned object is disposed.</summary>
    internal IDisposable ShowRing(Vector2 pixel, double seconds)
    {
        var ring = Run.Root.FindBelow<HoldRing>()!;
        ring.Show(pixel, seconds);
        return new RingHider(ring);
    }

    sealed class RingHider(HoldRing ring) : IDisposable
    {
        public void Dispose() => ring.OrNullIfGone()?.Hide();
    }

    /// <summary>Opens the picker for this item. If the picker is already open, it changes to this item.</summary>
    public ItemSelectionUiController ShowSelectItemPopup(BaseMapItem item)
    {
        if (!IsOpen) picker.Value = MainContainer.PopupManager.ShowDialog<ItemSelectionUiController>(ItemSelectionUiController.Path);
        if (!item.Config.IsEventMapItem)  // event items are chosen while decorating, when the camera already shows all of them
        {
            var cameraPosition = MapSpace.CameraOver(item.Place + MapSpace.CameraUp * CameraOffset);
            Camera.SetCameraOnMapItem(cameraPosition, item.Config.CamSize);
        }
        picker.Value!.Config(item);
        return picker.Value;
    }

    /// <summary>
    /// Shows a short hint that rises and disappears. Only one is shown at a time, and none while the player zooms with two fingers.
    /// </summary>
    public void ShowToast(string text, Vector2 pixel)
    {
        if (Clock.Time < toastEndTime || IsLocked || Camera.IsPinching) return;
        toastEndTime = Clock.Time + SecondsBeforeToastFades + ToastFadeSeconds;

        // Put the toast 100 units in front of the camera. The town is farther away, so it can't hide the toast.
        var worldPosition = Camera.MapCamera.ToWorld(pixel) + MapSpace.CameraForward * 100;
        var toast = new SceneObject("toast", Run.Get<MapStage>().Root!) { WorldPosition = worldPosition };
        float scale = float.Lerp(ToastScaleNear, ToastScaleFar, Camera.ZoomShare);
        var bubble = BubbleDialogItem.Open(text, toast, scale);
        var fade = bubble.Object.Find<Block>()!;
        toast.MoveTo(toast.Position + Vector3.UnitY, ToastRiseSeconds).With(Ease.Linear);
        toast.Animate(1, 0, ToastFadeSeconds, alpha => fade.Alpha = (float)alpha)
            .After(SecondsBeforeToastFades).With(Ease.Linear).OnEnd(toast.Destroy);
    }
}
