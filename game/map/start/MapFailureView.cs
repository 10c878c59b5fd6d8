using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Map;

/// <summary>
/// The message that the map couldn't be built, with a button to try again. It isn't a usual dialog, because it must be drawn over the
/// splash screen and the loading screen.
/// </summary>
sealed class MapFailureView(Action retry) : View
{
    const int LayerOverLoadingScreens = 6000;

    public static void Show(SceneObject root, Action retry) =>
        Canvas.InFrontOf(root.Add<Camera>(), LayerOverLoadingScreens).Open(new MapFailureView(retry));

    protected override void Created() => Object.Add(new Shade());  // darkens what lies behind the message, and blocks taps on it

    protected override Component Build() => Layers(Panel(Look.Normal, LocalizationTerms.MapStart.Title, null,
        Icon("icon-map-town", 170),
        Speech(LocalizationTerms.MapStart.Failed).Sized(38).Wide(640),
        Button(LocalizationTerms.MapStart.Retry, retry).AtLeast(300).Named("retry")).At(.5f, .5f)).Fill();
}
