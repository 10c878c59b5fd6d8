using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// When the player holds an element of the map, shows a ring that fills, and then opens the dialog in which the player chooses the
/// element's look.
/// </summary>
sealed class SelectionEngineActionFiller(MapCameraController camera, HoldRing ring) : Component
{
    readonly MapServices map = MapServices.Current;
    Slot<SelectionPopup> picker;

    protected override void Started()
    {
        map.EngineSelection.ShowSelectionPopupForEntity = ShowPicker;
        map.EngineSelection.SetSelectionProgressActive = ShowRing;
        map.EngineSelection.SetSelectionProgressDeActive = HideRing;
        map.Selection.IsPopupActive = IsPickerOpen;
    }

    protected override void Destroyed()
    {
        map.EngineSelection.ShowSelectionPopupForEntity -= ShowPicker;
        map.EngineSelection.SetSelectionProgressActive -= ShowRing;
        map.EngineSelection.SetSelectionProgressDeActive -= HideRing;
        map.Selection.IsPopupActive -= IsPickerOpen;
    }

    bool IsPickerOpen() => picker.Value is { TakesOtherElements: true };

    void ShowPicker(string element)
    {
        var popups = MainContainer.PopupManager;
        if (!popups.IsAnyDialogActive()) picker.Value = popups.ShowDialog<SelectionPopup>(SelectionPopup.Path);
        if (IsPickerOpen()) picker.Value!.Config(element);  // a picker that was open before changes to this element
    }

    void ShowRing(Vector3 pixel)
    {
        if (MainContainer.PopupManager.IsAnyDialogActive()) return;  // the picker couldn't open
        if (!ring.IsShown) camera.IncreaseBlockUserCanMoveCamera();  // until HideRing is called
        ring.Show(new(pixel.X, pixel.Y), map.Config<SelectionRepository>().selectionDuration);
    }

    void HideRing()
    {
        if (ring.IsShown) camera.DecreaseBlockUserCanMoverCamera();
        ring.Hide();
    }
}
