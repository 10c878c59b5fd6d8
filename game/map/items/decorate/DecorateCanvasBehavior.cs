using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Map;

/// <summary>Decorating: the camera flies to the fair lawn, and every event item with something to choose shows a sign over itself.</summary>
public sealed class DecorateCanvasBehavior : BasePopup
{
    public const string Path = "popups/decorate";
    const string TutorialKey = "decorate_canvas_tutorial_key";  // SAVE:
    const double FlightSeconds = .3;

    static Vector3 OverTheLawn => new(-88.9f, 79.1f, -105.3f);

    readonly List<SceneObject> signs = [];

    /// <summary>The camera has arrived, and no other dialog lies above.</summary>
    public bool ItemsCanDecorate
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            signs.ForEach(sign => sign.Destroy());
            signs.Clear();
            if (value) signs.AddRange(Items.All.Where(HasChoice).Select(item => ChangeSign.Over(item, () => Change(item))));
        }
    }

    protected override bool HidesUnderOtherDialogs => true;

    static MapCameraController Camera => MetaContainer.MapCameraController!;
    MapItemController Items => Run.Root.FindBelow<MapItemController>()!;

    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });

    protected override void Started()
    {
        Camera.AnimatePosition(OverTheLawn, FlightSeconds, Ease.InSine);
        Camera.AnimateSize(hasStartSize: false, 0, MapCameraController.UsualSize, FlightSeconds, Ease.InSine);
        Object.Later(FlightSeconds, LetChoose);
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
        LetChoose();
    }

    /// <summary>A picker, or what was tapped while the map's icons slid away. In a preview nothing would cover the signs.</summary>
    public override void OnPanelShownInTop()
    {
        base.OnPanelShownInTop();
        ItemsCanDecorate = false;
    }

    void LetChoose() => ItemsCanDecorate = !IsClosing && MainContainer.PopupManager.Top == this;

    protected override Component Build() => Layers(
        Run.Get<Prefs>().Has(TutorialKey) ? null : Lesson().At(.5f, 1, 0, -190),
        Button(LocalizationTerms.OlderItems.Done, CloseSelf).AtLeast(340).Named("return").At(.5f, 1, 0, -40)).Fill();

    RowBox Lesson() => Row(Theme.Gap,
            Icon("icon-change", 100), Speech(LocalizationTerms.OlderItems.Lesson).Sized(36).Wide(760),
            Button(LocalizationTerms.General.Utils.Ok, EndLesson).High(96).Named("understood"))
        .Pad(56, 36).On("panel");

    void EndLesson()
    {
        Run.Get<Prefs>().Set(TutorialKey, 1);
        Run.Get<Prefs>().Save();
        Rebuild();
    }

    static bool HasChoice(BaseMapItem item) =>
        item.Config.IsEventMapItem && Enumerable.Range(1, item.Config.Looks.Count - 1).Any(state => EventMapItemPrefs.IsStateClaimed(item.Config.SaveKeyName, state));

    void Change(BaseMapItem item) =>
        Items.Picking.ShowSelectItemPopup(item).Confirmed += () => Tracker.Adjust.SendEventOnce(TrackingEvents.Current.AdjustDecorationChanged);
}
