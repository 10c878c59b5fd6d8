using System.Globalization;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Opens the map in any state: <c>--day 5</c> after that day's first scene, <c>--look 2</c> all restored with everything in that look,
/// <c>--map 2</c>, <c>--show Night,Ladder</c>, and <c>--camera x,y,size</c> over a tile.
/// </summary>
static class Towns
{
    static MapServices Map => MapServices.Current;

    public static void Open(Run run, Options options)
    {
        int day = options.Int("day", 1), map = options.Int("map", 1);
        if (day == 1) StoryRehearsal.SkipTheOpening();
        else StoryRehearsal.StartAt(StoryRehearsal.TaskAt(day, 2)?.Id ?? StoryRehearsal.TheEnd);
        Open(run);
        if (map != 1)
        {
            Map.Activation.SwitchMap(ScenarioMap.LastMapId = map);
            MapAreas.DecomposeAllOf(map);
        }
        if (options.Int("look", 0) is > 0 and var look) Restore(look);
        foreach (string element in options.Text("show", "").Split(',', StringSplitOptions.RemoveEmptyEntries)) Map.Visibility.SetVisibleState(element, true);
        if (options.Text("camera", "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Number).ToArray() is [var x, var y, var size]) Look(x, y, size);
        run.Play(3);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>With all its areas.</summary>
    public static SceneLoad Open(Run run)
    {
        var load = run.Scenes.Open("Meta");
        if (run.Setup.RealTime) ReadAhead(run, load);
        if (!run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized)) throw new InvalidOperationException("The map was not built.");
        MapAreas.DecomposeAllOf(ActiveMapStorage.CurrentActiveMap);
        return load;
    }

    /// <summary>Where pictures are really read, these frames would outrun them.</summary>
    static void ReadAhead(Run run, SceneLoad load)
    {
        var pictures = MapScenery.Current.Looks.Keys.SelectMany(key => run.Get<ElementTemplates>().Find(key)!.Pictures);
        Task.WhenAll(load.Preparation ?? Task.CompletedTask, run.Get<Pictures>().Preload(pictures)).GetAwaiter().GetResult();
    }

    public static void Look(float x, float y, float size)
    {
        MetaContainer.MapCameraController!.SetSize(size, 0);
        MetaContainer.MapCameraController.SetCameraCenter(MapSpace.ToWorld(x, y));
    }

    /// <param name="look">1 to 3.</param>
    public static void Restore(int look)
    {
        foreach (var (element, variants) in Map.Config<VariationRepository>().variationToMapElementMap)
        {
            var first = MapScenery.Current.Looks[variants[0].sceneObjectKey];
            if (first.Kind == SceneryKind.Ruins) continue;
            if (Map.Config<SelectionRepository>().Contains(element)) Map.Variation.SetVariation(element, 1 + look);
            else if (first.IsRuined || first.Kind == SceneryKind.Channel) Map.Variation.SetVariation(element, variants.Count);
            if (first.Kind == SceneryKind.Mist || first.IsRuined && variants.Count == 1) Map.Visibility.SetVisibleState(element, false);
            else if (first.Name == "restored") Map.Visibility.SetVisibleState(element, true);
        }
    }
}
