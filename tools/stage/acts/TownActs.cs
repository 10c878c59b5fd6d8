using System.Numerics;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Acts on the map. All of them take the options of <see cref="Towns"/>, which choose the state of the town.</summary>
static class TownActs
{
    static MapServices Map => MapServices.Current;

    /// <summary>
    /// The player holds a finger on <c>--element NAME</c>: a ring fills, the element wiggles, and the bar to choose its look appears.
    /// Ruins don't react, so add <c>--look</c>, which restores the town.
    /// </summary>
    [Act("hold", OpensDialog = false, Samples = ["--look 1"])]
    static void Hold(Run run, Options options)
    {
        Towns.Open(run, options);
        var element = Map.World.Get<EngineComponent>(options.Text("element", "Fountain"));
        var touchArea = element.GetComponent<HostEngineInputData>()!.touchSelectable;

        // In the touch area y points down, in the world it points up.
        var middle = new Vector3(touchArea.Middle.X, -touchArea.Middle.Y, 0) / MapSpace.PixelsPerUnit;
        var middleInWorld = touchArea.Object.ToWorld(middle);
        run.Get<Touch>().Press(fingerId: 0, Map.Stage.Camera!.ToPixel(middleInWorld));
    }

    /// <summary>A preview of a map item, <c>--item NAME</c>, in its state <c>--state N</c>.</summary>
    [Act("item-preview")]
    static void Preview(Run run, Options options)
    {
        Towns.Open(run, options);
        var change = new StaticItemConfig { MapItemConfig = options.Text("item", "TomatoCar"), EndStateIndex = options.Int("state", 2) };
        Foundation.MainContainer.PopupManager.ShowDialog<PreviewPopup>(PreviewPopup.Path)
            .SetConfig(change, guideConfig: new("icon-decorate", Ui.TranslationUtil.Get("Look/iso_rose_bed")));
    }

    /// <summary>The player travels from the town to the lake.</summary>
    [Act("ride", OpensDialog = false)]
    static void Ride(Run run, Options options)
    {
        Towns.Open(run, options);
        ScenarioMap.SetMapIdAvailable(MapSwitchLoader.Lakeside, true);
        MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick();
    }

    /// <summary>The area <c>--area N</c> of the town is restored: it turns green, and the mist above it disappears.</summary>
    [Act("green", OpensDialog = false)]
    static void Green(Run run, Options options)
    {
        Towns.Open(run, options);
        int area = options.Int("area", 4);
        Map.Variation.SetVariation($"Area.{area}", index: 2);  // 1 is the ruined area, 2 the restored one
        string mist = $"Mist.{area}";
        if (Map.Config<VariationRepository>().Contains(mist)) Map.Visibility.SetVisibleState(mist, false);
    }
}
