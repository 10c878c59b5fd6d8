using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Map;

/// <summary>
/// The screen for decorating the town. The camera moves to the lawn with the event items. If the player has won a decoration for an item,
/// a sign over it opens the picker.
/// </summary>
public sealed class DecorateCanvasBehavior : BasePopup
{
    public const string Path = "popups/decorate";

    /// <summary>Stored when the player has closed this screen's own tutorial. SAVE: the key must not change.</summary>
    const string TutorialKey = "decorate_canvas_tutorial_key";
    const double CameraSeconds = .3;

    static Vector3 CameraPositionOverLawn => new(-88.9f, 79.1f, -105.3f);

    readonly List<SceneObject> signs = [];

    /// <summary>
    /// Whether the player can choose an item now: the camera has arrived, and no other dialog is open. Setting it shows or removes the
    /// signs.
    /// </summary>
    public bool ItemsCanDecorate
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            signs.ForEach(sign => sign.Destroy());
            signs.Clear();
            if (!value) return;
            signs.AddRange(Items.All.Where(HasWonDecoration).Select(item => ChangeSign.MakeOver(item, () => ShowPicker(item))));
        }
    }

    protected override bool HidesUnderOtherDialogs => true;

    static MapCameraController Camera => MetaContainer.MapCameraController!;
    MapItemController Items => Run.Root.FindBelow<MapItemController>()!;

    /// <summary>Replaces the usual shade of a dialog, because the player must see the map and touch it.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });

    protected override void Started()
    {
        Camera.AnimatePosition(CameraPositionOverLawn, CameraSeconds, Ease.InSine);
        Camera.AnimateSize(hasStartSize: false, 0, MapCameraController.UsualSize, CameraSeconds, Ease.InSine);
        Object.Later(CameraSeconds, ShowSignsIfOnTop);
    }

    protected override void Destroyed() => ItemsCanDecorate = false;

    protected override void OnClosing()
    {
        ItemsCanDecorate = false;
        Camera.KillTween();
    }

    public override void OnTopPanelRemoved()
    {
        base.OnTopPanelRemoved();
        ShowSignsIfOnTop();
    }

    /// <summary>
    /// Called when another dialog opens over this screen. That may be the picker, or the dialog of an icon that the player tapped just
    /// before the icons disappeared. The signs are removed, because not every dialog covers them.
    /// </summary>
    public override void OnPanelShownInTop()
    {
        base.OnPanelShownInTop();
        ItemsCanDecorate = false;
    }

    void ShowSignsIfOnTop() => ItemsCanDecorate = !IsClosing && MainContainer.PopupManager.Top == this;

    protected override Component Build() => Layers(
        Run.Get<Prefs>().Has(TutorialKey) ? null : Tutorial().At(.5f, 1, 0, -190),
        Button(LocalizationTerms.OlderItems.Done, CloseSelf).AtLeast(340).Named("return").At(.5f, 1, 0, -40)).Fill();

    RowBox Tutorial() => Row(Theme.Gap,
            Icon("icon-change", 100), Speech(LocalizationTerms.OlderItems.Lesson).Sized(36).Wide(760),
            Button(LocalizationTerms.General.Utils.Ok, EndTutorial).High(96).Named("understood"))
        .Pad(56, 36).On("panel");

    void EndTutorial()
    {
        Run.Get<Prefs>().Set(TutorialKey, 1);
        Run.Get<Prefs>().Save();
        Rebuild();
    }

    /// <returns>Whether the player has won at least one decoration for this item.</returns>
    static bool HasWonDecoration(BaseMapItem item)
    {
        if (!item.Config.IsEventMapItem) return false;
        var decorationStates = Enumerable.Range(1, item.Config.Looks.Count - 1);
        return decorationStates.Any(state => EventMapItemPrefs.IsStateClaimed(item.Config.SaveKeyName, state));
    }

    void ShowPicker(BaseMapItem item)
    {
        var picker = Items.Picking.ShowSelectItemPopup(item);
        picker.Confirmed += () => Tracker.Adjust.SendEventOnce(TrackingEvents.Current.AdjustDecorationChanged);
    }
}
