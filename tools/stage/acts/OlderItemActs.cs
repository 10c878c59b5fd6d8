using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Acts for the older items: things on the map that store their look themselves, such as the picnic place and the decorations that the
/// player wins.
/// </summary>
static class OlderItemActs
{
    static MapItemController Items(Run run) => run.Root.FindBelow<MapItemController>()!;

    /// <summary>The picnic place at the lake, with all its items in <c>--look 0</c> to <c>3</c>.</summary>
    [Act("picnic", OpensDialog = false)]
    static void Picnic(Run run, Options options)
    {
        // The content file marks the items of the picnic as dynamic, because the player can change them.
        var picnicItems = run.Get<Assets>().Load<OlderItems>(OlderItems.Path)!.Items.Where(item => item.IsDynamic);
        foreach (var item in picnicItems) MapItemPrefs.Save(item.SaveKeyName, options.Int("look", 0));
        OpenFinishedTown(run);
        ScenarioMap.LastMapId = MapSwitchLoader.Lakeside;  // as if the story had opened this map
        MapServices.Current.Activation.SwitchMap(MapSwitchLoader.Lakeside);
        MapAreas.LoadAllAreasOf(MapSwitchLoader.Lakeside);
        run.Play(1);
        Towns.MoveCamera(12, 13, 5.6f);
    }

    /// <summary>The player chooses another look for an item of the picnic place, for example <c>--item PicnicKite</c>.</summary>
    [Act("picnic-picker")]
    static void Picker(Run run, Options options)
    {
        Picnic(run, options);
        Items(run).Picking.ShowSelectItemPopup(Items(run).GetItem(options.Text("item", "PicnicSeat"))!);
        run.Play(1);
        new Hand(run).Tap("look 2");
    }

    /// <summary>The tutorial that explains how to decorate the town with items from events.</summary>
    [Act("decorate-lesson", OpensDialog = false)]
    static void DecorateLesson(Run run)
    {
        EventMapItemPrefs.ClaimState("TomatoCar", 1);  // the player has won this decoration
        OpenFinishedTown(run);
        EventMapItemPrefs.IsTutorialShown = false;
        run.PlayUntil(() => Spotlight.Shown != null);
    }

    [Act("decorate")]
    static void Decorate(Run run)
    {
        EventMapItemPrefs.ClaimState("TomatoCar", 1);  // the player has won this decoration
        OpenFinishedTown(run);
        new Hand(run).Tap("decorate");
    }

    [Act("decorate-picker")]
    static void DecoratePicker(Run run)
    {
        Decorate(run);
        run.Play(1);
        new Hand(run).Tap("change");
        run.Play(1);
        new Hand(run).Tap("look 2");
    }

    /// <summary>
    /// The map for a player whose save comes from an older version of the game, which stored the town in another form: on day 3, with a
    /// gate, a fountain, a lamp, the tomato cart and a robot.
    /// </summary>
    [Act("old-save", OpensDialog = false)]
    static void OldSave(Run run)
    {
        StoryRehearsal.SkipTheOpening();
        var prefs = run.Get<Prefs>();
        var story = run.Get<MetaDataRepository>();

        // Older versions didn't write this key. ("nromal" and "Aniamtion" are misspelt in the players' saves too.)
        prefs.Delete("scenario_config_meta_v2_nromal_user");
        prefs.Set("Meta_Current_Day", 3);
        foreach (var task in story.FindDayModel(3)?.Tasks.Take(2) ?? []) prefs.Set($"TaskFinished_{task.Id}", 1);
        prefs.Set("MapItem_Gate_index", 3);
        prefs.Set("MapItem_Fountain_index", 2);
        prefs.Set("MapItem_TomatoCar_index", 1);
        prefs.Set("MapItem_FestivalLamp_index", 2);
        prefs.Set("Char_Active_RobotGolAfarin", 1);
        prefs.Set("Char_Pos_RobotGolAfarin", "12.4,0,-3.2");
        prefs.Set("Char_Rotation_RobotGolAfarin", "0,315,0");
        prefs.Set("Char_Aniamtion_Name_RobotGolAfarin", "idle");
        Towns.Open(run);
        run.Play(3);
    }

    /// <summary>The map can't be built, because the list of its elements is empty.</summary>
    [Act("map-fails", OpensDialog = false, Samples = [])]
    static void MapFails(Run run)
    {
        run.Get<Assets>().Load<MapElementRepository>("data/map/map_element_repository")!.collection.Clear();
        run.Scenes.Open("Meta");
    }

    /// <summary>Opens the map for a player who has finished the story, and closes all greetings.</summary>
    static void OpenFinishedTown(Run run)
    {
        StoryRehearsal.StartAt(StoryRehearsal.TheEnd);
        MainContainer.MetaInventory.CurrentCoin = 900;  // enough for any look of an item
        Towns.Open(run);
        run.Play(3);
        MainContainer.PopupManager.RemoveAllDialogs();
        run.Play(1);
    }
}
