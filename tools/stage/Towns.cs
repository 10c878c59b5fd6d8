using System.Globalization;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Opens the map in any state. <c>--day 5</c>: on this day of the story, after its first task. Without <c>--day</c>, a save from
/// <c>--data</c> stays at its task. <c>--look 2</c>: the whole town is restored, with everything in its second look. <c>--map 2</c>: at
/// the lake. <c>--show Night,Ladder</c>: with these elements. <c>--camera x,y,size</c>: where the camera looks, in tiles, and how much it
/// shows.
/// </summary>
static class Towns
{
    static MapServices Map => MapServices.Current;

    /// <summary>Opens the map in the state that the options ask for, and closes all greetings.</summary>
    public static void Open(Run run, Options options)
    {
        int day = options.Int("day", 1);
        int mapId = options.Int("map", 1);
        if (day == 1) StoryRehearsal.SkipTheOpening();
        else StartAfterFirstTaskOf(day);
        Open(run);
        if (mapId != 1)
        {
            ScenarioMap.LastMapId = mapId;  // as if the story had opened this map
            Map.Activation.SwitchMap(mapId);
            MapAreas.LoadAllAreasOf(mapId);
        }
        int look = options.Int("look", 0);
        if (look > 0) RestoreTown(look);
        foreach (string element in CommaSeparated(options, "show")) Map.Visibility.SetVisibleState(element, true);
        float[] camera = [.. CommaSeparated(options, "camera").Select(word => float.Parse(word, CultureInfo.InvariantCulture))];
        if (camera is [var x, var y, var size]) MoveCamera(x, y, size);
        run.Play(3);
        MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>Starts the story at a day's second task, because the first one plays by itself when the map opens.</summary>
    static void StartAfterFirstTaskOf(int day)
    {
        var secondTask = StoryRehearsal.TaskAt(day, taskNumber: 2);
        StoryRehearsal.StartAt(secondTask?.Id ?? StoryRehearsal.TheEnd);  // days after the last one have no tasks
    }

    /// <summary>Opens the map and loads all its areas, even those that the current day doesn't need.</summary>
    public static SceneLoad Open(Run run)
    {
        var load = run.Scenes.Open("Meta");
        if (run.Setup.RealTime) WaitForPictures(run, load);  // other runs read a picture when they draw it
        bool isOpen = run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        if (!isOpen) throw new InvalidOperationException("The map was not built.");
        MapAreas.LoadAllAreasOf(ActiveMapStorage.CurrentActiveMap);
        return load;
    }

    /// <summary>
    /// Waits until the map's pictures are loaded. In a run in real time, other threads read them, while the frames of the stage follow each
    /// other without a pause: the map would open before its pictures are there.
    /// </summary>
    static void WaitForPictures(Run run, SceneLoad load)
    {
        var pictures = MapScenery.Current.Looks.Keys.SelectMany(key => run.Get<ElementTemplates>().Find(key)!.Pictures);
        Task.WhenAll(load.Preparation ?? Task.CompletedTask, run.Get<Pictures>().Preload(pictures)).GetAwaiter().GetResult();
    }

    /// <summary>Restores the whole town: it looks as it does for a player who has finished the story.</summary>
    /// <param name="look">1 to 3: the look that the player has chosen, wherever there is a choice.</param>
    public static void RestoreTown(int look)
    {
        var rows = Map.Config<VariationRepository>().variationToMapElementMap;  // each row has an element and its variants
        foreach (var (element, variants) in rows)
        {
            // Variants are numbered from 1. Most elements are ruined in the first one, and restored in the others.
            var firstVariant = MapScenery.Current.Looks[variants[0].sceneObjectKey];
            if (firstVariant.Kind == SceneryKind.Placeholder) continue;  // stands for an area that isn't loaded yet

            // Choose the look.
            bool canPlayerChoose = Map.Config<SelectionRepository>().Contains(element);
            bool isChannel = firstVariant.Kind == SceneryKind.Channel;  // is dry in its first variant, and full of water in the last one
            if (canPlayerChoose) Map.Variation.SetVariation(element, 1 + look);  // variant 1 is the ruin
            else if (firstVariant.IsRuined || isChannel) Map.Variation.SetVariation(element, variants.Count);

            // Show or hide the element.
            bool isRubble = firstVariant.IsRuined && variants.Count == 1;  // is cleared away, and nothing takes its place
            bool isMist = firstVariant.Kind == SceneryKind.Mist;
            bool isNewThing = firstVariant.Name == "restored";  // has no ruined variant, because it only appears when its place is restored
            if (isRubble || isMist) Map.Visibility.SetVisibleState(element, false);
            else if (isNewThing) Map.Visibility.SetVisibleState(element, true);
        }
    }

    static string[] CommaSeparated(Options options, string name) =>
        options.Text(name, "").Split(',', StringSplitOptions.RemoveEmptyEntries);

    /// <param name="x">The tile in the middle of the picture, with <paramref name="y"/>.</param>
    /// <param name="size">How much the camera shows. A larger number shows more.</param>
    public static void MoveCamera(float x, float y, float size)
    {
        MetaContainer.MapCameraController!.SetSize(size);
        MetaContainer.MapCameraController.SetCameraCenter(MapSpace.ToWorld(x, y));
    }
}
