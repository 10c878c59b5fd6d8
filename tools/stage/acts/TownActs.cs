using System.Numerics;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>All of these take the options of <see cref="Towns"/>.</summary>
static class TownActs
{
    static MapServices Map => MapServices.Current;

    /// <summary>A finger stays on <c>--element</c>: ring, wiggle, picker. Give <c>--look</c>: ruins can't be held.</summary>
    [Act("hold", OpensDialog = false, Samples = ["--look 1"])]
    static void Hold(Run run, Options options)
    {
        Towns.Open(run, options);
        var area = Map.World.Get<EngineComponent>(options.Text("element", "Fountain")).GetComponent<HostEngineInputData>()!.touchSelectable;
        var middle = area.Object.ToWorld(new Vector3(area.Middle.X, -area.Middle.Y, 0) / MapSpace.PixelsPerUnit);
        run.Get<Touch>().Press(0, Map.Stage.Camera!.ToPixel(middle));
    }

    [Act("item-preview")]
    static void Preview(Run run, Options options)
    {
        Towns.Open(run, options);
        var change = new StaticItemConfig { MapItemConfig = options.Text("item", "TomatoCar"), EndStateIndex = options.Int("state", 2) };
        Foundation.MainContainer.PopupManager.ShowDialog<PreviewPopup>(PreviewPopup.Path)
            .SetConfig(change, guideConfig: new("icon-decorate", Ui.TranslationUtil.Get("Look/iso_rose_bed")));
    }

    [Act("ride", OpensDialog = false)]
    static void Ride(Run run, Options options)
    {
        Towns.Open(run, options);
        ScenarioMap.SetMapIdAvailable(MapSwitchLoader.Lakeside, true);
        MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick();
    }

    /// <summary>The mist lifts from <c>--area</c>, and it turns green.</summary>
    [Act("green", OpensDialog = false)]
    static void Green(Run run, Options options)
    {
        Towns.Open(run, options);
        int area = options.Int("area", 4);
        Map.Variation.SetVariation($"Area.{area}", 2);
        if (Map.Config<VariationRepository>().Contains($"Mist.{area}")) Map.Visibility.SetVisibleState($"Mist.{area}", false);
    }
}
