using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

/// <summary>A running game with the map open, which a test can play.</summary>
class MapScene : InsideRun
{
    /// <param name="before">
    /// Called before the map opens. A test can bring the story to a later task here, with <see cref="StoryRehearsal.StartAt"/>.
    /// </param>
    /// <param name="opening">Whether the story's first scene and the lessons are played. Otherwise they are skipped.</param>
    public MapScene(Action? before = null, string? data = null, bool opening = false) : base(new() { Strict = true, Data = data })
    {
        Game.Prepare(Run);
        Wemble.Stage.Quiet.StopGreetings(Run);
        before?.Invoke();
        // Otherwise the offer to remove adverts would open at some levels and disturb the tests.
        Run.Get<Wemble.Offers.InterstitialRemovalController>().LastLevelShown = Inventory.LastLevel;
        if (!opening) StoryRehearsal.SkipTheOpening();
        Open();
    }

    public static MetaInventory Inventory => MainContainer.MetaInventory;
    public static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>Opens the map and waits until the player can see it.</summary>
    public void Open()
    {
        var load = Run.Scenes.Open("Meta");
        Until("the map is open", () => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        Run.Play(1.6);
    }
}
