using System.Numerics;
using Wemble.Map;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A character who explains what the preview shows.</summary>
/// <param name="guideImage">The name of the character's picture.</param>
public sealed record GuideConfig(string guideImage, string guideText);

/// <summary>
/// Shows how an item of the older map would look in another state. When the dialog closes, the item and the camera are as before. Nothing
/// is saved.
/// </summary>
public sealed class PreviewPopup : BasePopup
{
    public const string Path = "popups/item-preview";

    BaseMapItem? item;
    GuideConfig? guide;
    Action? onFinishPreview, onSuddenlyOut;
    Vector3 cameraPositionBefore;
    float cameraSizeBefore;

    static MapCameraController? Camera => MetaContainer.MapCameraController;

    /// <summary>Replaces the dark shade behind dialogs by an invisible one: the player must see the map, but can't touch it.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default });

    /// <param name="onSuddenlyOut">Called if the game is closed during the preview.</param>
    public void SetConfig(
        StaticItemConfig change, Action? onFinishPreview = null, GuideConfig? guideConfig = null, Action? onSuddenlyOut = null)
    {
        this.onFinishPreview = onFinishPreview;
        this.onSuddenlyOut = onSuddenlyOut;
        guide = guideConfig;
        item = Run.Root.FindBelow<MapItemController>()?.GetItem(change.MapItemConfig ?? "");
        if (item == null) return;
        cameraPositionBefore = Camera!.Position;
        cameraSizeBefore = Camera.GetZoom();
        item.ChangeState(change.EndStateIndex);
        Camera.SetCameraOnMapItem(MapSpace.CameraOver(item.Place), item.Config.CamSize);
    }

    protected override Component Build() => Layers(
        guide == null ? null : Row(Theme.Gap * 2, Icon(guide.guideImage, 200), Bubble(guide.guideText, Tail.Start, 760))
            .At(.5f, 0, 0, Theme.Margin),
        Button(LocalizationTerms.Story.Preview.Back, CloseSelf, ButtonLook.Secondary)
            .AtLeast(340).At(.5f, 1, 0, -48).Named("go on")).Fill();

    public override void OnClosed()
    {
        Restore();
        onFinishPreview?.Invoke();
    }

    protected override void Quitting()
    {
        onSuddenlyOut?.Invoke();
        OnClosed();
    }

    /// <summary>Needed if all dialogs are removed at once, because <see cref="OnClosed"/> isn't called then.</summary>
    protected override void Destroyed() => Restore();

    /// <summary>Restores the item and the camera. A second call does nothing.</summary>
    void Restore()
    {
        var shownItem = item.OrNullIfGone();
        if (shownItem == null) return;
        item = null;
        shownItem.ResetState();
        Camera?.SetCameraOnMapItem(cameraPositionBefore, cameraSizeBefore);
    }
}
