using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

/// <summary>The whole game with its map open, and a player before it.</summary>
class MapScene : InsideRun
{
    /// <param name="before">May bring the story further, with <see cref="StoryRehearsal.StartAt"/>.</param>
    /// <param name="opening">True: the story's first scene and its lessons are not skipped.</param>
    public MapScene(Action? before = null, string? data = null, bool opening = false) : base(new() { Strict = true, Data = data })
    {
        Game.Prepare(Run);
        Wemble.Stage.Quiet.All(Run);
        before?.Invoke();
        // The end of adverts would greet tests that happen to stand on one of its levels.
        Run.Get<Wemble.Offers.InterstitialRemovalController>().LastLevelShown = Inventory.LastLevel;
        if (!opening) StoryRehearsal.SkipTheOpening();
        Open();
    }

    public static MetaInventory Inventory => MainContainer.MetaInventory;
    public static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>Until the player sees the map.</summary>
    public void Open()
    {
        var load = Run.Scenes.Open("Meta");
        Until("the map is open", () => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        Run.Play(1.6);
    }
}
