using System.Numerics;
using Wemble.Map;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Somebody who says a word about what is shown.</summary>
/// <param name="guideImage">A picture's name.</param>
public sealed record GuideConfig(string guideImage, string guideText);

/// <summary>Shows an older item as it could be. Nothing of it is stored, and the camera returns afterwards.</summary>
public sealed class PreviewPopup : BasePopup
{
    public const string Path = "popups/item-preview";

    BaseMapItem? item;
    GuideConfig? guide;
    Action? onFinishPreview, onSuddenlyOut;
    (Vector3 Place, float Size) before;

    static MapCameraController? Camera => MetaContainer.MapCameraController;

    protected override void Created() => Object.AddBehind(new Shade { Colour = default });

    public void SetConfig(StaticItemConfig change, Action? onFinishPreview = null, GuideConfig? guideConfig = null, Action? onSuddenlyOut = null)
    {
        (this.onFinishPreview, guide, this.onSuddenlyOut) = (onFinishPreview, guideConfig, onSuddenlyOut);
        item = Run.Root.FindBelow<MapItemController>()?.GetItem(change.MapItemConfig ?? "");
        if (item == null) return;
        before = (Camera!.Position, Camera.GetZoom());
        item.ChangeState(change.EndStateIndex);
        Camera.SetCameraOnMapItem(MapSpace.CameraOver(item.Place), item.Config.CamSize);
    }

    protected override Component Build() => Layers(
        guide == null ? null : Row(Theme.Gap * 2, Icon(guide.guideImage, 200), Bubble(guide.guideText, Tail.Start, 760)).At(.5f, 0, 0, Theme.Margin),
        Button(LocalizationTerms.Story.Preview.Back, CloseSelf, ButtonLook.Secondary).AtLeast(340).At(.5f, 1, 0, -48).Named("go on")).Fill();

    public override void OnClosed()
    {
        TakeBack();
        onFinishPreview?.Invoke();
    }

    protected override void Quitting() => onSuddenlyOut?.Invoke();

    /// <summary>Also when it is taken away with all other dialogs.</summary>
    protected override void Destroyed() => TakeBack();

    void TakeBack()
    {
        if (item.OrNullIfGone() is not { } shown) return;
        item = null;
        shown.ResetState();
        Camera?.SetCameraOnMapItem(before.Place, before.Size);
    }
}
