using System.Numerics;
using Wemble.Meta;

namespace Wemble.Map;

/// <summary>What the scene does for a finger on an older item: the ring, the picker with its camera, or a word that there is no choice.</summary>
public sealed class ItemPicking : Component
{
    const double ToastSeconds = 1.3;

    /// <summary>The picker covers the foot of the screen: the item stands a little above the middle.</summary>
    const float LiftInView = -.2f;

    Slot<ItemSelectionUiController> picker;
    double toastEnds;

    static MapCameraController Camera => MetaContainer.MapCameraController!;

    /// <summary>The picker is on top, and another item may take it over.</summary>
    public bool IsOpen => picker.Value is { TakesOtherItems: true } open && MainContainer.PopupManager.Top == open;

    public bool IsLocked => MetaContainer.MetaStateModel.IsMetaRunningTask || MetaContainer.MapSwitchLoader!.IsSwitching
        || MainContainer.PopupManager.IsAnyDialogActive() && !IsOpen;

    /// <summary>Disposing hides it.</summary>
    internal IDisposable ShowRing(Vector2 pixel, double seconds)
    {
        var ring = Run.Root.FindBelow<HoldRing>()!;
        ring.Show(pixel, seconds);
        return new RingHold(ring);
    }

    sealed class RingHold(HoldRing ring) : IDisposable
    {
        public void Dispose() => ring.OrNullIfGone()?.Hide();
    }

    public ItemSelectionUiController ShowSelectItemPopup(BaseMapItem item)
    {
        if (!IsOpen) picker.Value = MainContainer.PopupManager.ShowDialog<ItemSelectionUiController>(ItemSelectionUiController.Path);
        if (!item.Config.IsEventMapItem) Camera.SetCameraOnMapItem(MapSpace.CameraOver(item.Place + MapSpace.Up * LiftInView), item.Config.CamSize);
        picker.Value!.Config(item);
        return picker.Value;
    }

    /// <summary>One at a time, and none for the fingers of a pinch.</summary>
    public void ShowToast(string words, Vector2 pixel)
    {
        if (Clock.Time < toastEnds || IsLocked || Camera.IsPinching) return;
        toastEnds = Clock.Time + ToastSeconds;
        var place = new SceneObject("toast", Run.Get<MapStage>().Root!) { WorldPosition = Camera.MapCamera.ToWorld(pixel) + MapSpace.Forward * 100 };
        BubbleDialogItem.Open(words, place);
        place.MoveTo(place.Position + Vector3.UnitY, ToastSeconds).With(Ease.Linear).OnEnd(place.Destroy);
    }
}
