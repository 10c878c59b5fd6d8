using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

/// <summary>
/// One of the game's levels in its real scene, with methods that win or lose it. Disposing it ends the game as if it were killed: only what
/// was saved before is kept.
/// </summary>
sealed class PlayedLevel : InsideRun
{
    /// <param name="number">0 if no level should be opened yet.</param>
    /// <param name="data">The folder with the player's saved data. A second game can be started with the same folder.</param>
    /// <param name="strict">Whether errors end the test. If not, they are only logged, as in a player's game.</param>
    public PlayedLevel(int number = 4, string? data = null, bool strict = true) : base(new() { Strict = strict, Data = data })
    {
        Game.Prepare(Run);
        if (number > 0) Start(number);
    }

    public LevelManager Level => CoreContainer.LevelManager!;
    public MetaInventory Inventory => MainContainer.MetaInventory;
    public BasePopup? Dialog => MainContainer.PopupManager.Top;

    public void Start(int number, bool withLesson = true)
    {
        if (!withLesson) Run.Get<Prefs>().Set($"core_tutorial_{number}", 1);
        CoreContainer.GameLevelController.LoadedLevelNumber = Inventory.LastLevel = number;
        var load = Run.Scenes.Open(LevelScene.Path);
        Until(() => load.IsDone && CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true });
    }

    /// <summary>Reaches all targets at once.</summary>
    public void Win()
    {
        foreach (var target in Level.Targets.GetTargets())
            while (!target.IsReached) Level.Targets.Decrease(target.Type, target.Color);
    }

    /// <summary>Wins the level, skips the bonus time, and waits for the win dialog.</summary>
    public void WinUntilDialog()
    {
        Win();
        Until(() => Hand.TryTap("hurry"));
        Until(() => Dialog is WinPopup);
        Run.Play(1);
    }

    public void TapOnToTheMap() => Until(() => !Hand.TryTap("go on") && Run.Scenes.IsOpen("Meta"));

    /// <summary>Uses up all moves, and waits for the lose dialog.</summary>
    public void Lose()
    {
        while (Level.MoveCount > 0) Level.SpendMove();
        Until(() => Dialog is LosePopup);
        Run.Play(.5);
    }

    /// <summary>Loses the level, and closes the lose dialog until the pre-level panel opens.</summary>
    public void GiveUp()
    {
        Lose();
        Until(() =>
        {
            (Dialog as LosePopup)?.CloseSelf();
            return Dialog is LevelStartPanelManager;
        });
    }

    public void Until(Func<bool> done) => Until("what is waited for", done);

    public override void Dispose()
    {
        Run.Get<Prefs>().CloseWithoutSaving();
        base.Dispose();
    }
}
