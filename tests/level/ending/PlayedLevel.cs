using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

/// <summary>
/// A level of the game in its real scene, with a player who knows how to end it. Disposing ends the game as a kill does: with
/// what the last frame saved.
/// </summary>
sealed class PlayedLevel : InsideRun
{
    /// <param name="number">0: the game has started, and no level is open.</param>
    /// <param name="data">The player's folder; the game can be started again with it.</param>
    /// <param name="strict">Else an error is only logged, as in a player's game.</param>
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

    /// <summary>All targets are reached at once.</summary>
    public void Win()
    {
        foreach (var target in Level.Targets.GetTargets())
            while (!target.IsReached) Level.Targets.Decrease(target.Type, target.Color);
    }

    /// <summary>Wins, and cuts the show short. Until the dialog stands.</summary>
    public void WinUntilDialog()
    {
        Win();
        Until(() => Hand.TryTap("hurry"));
        Until(() => Dialog is WinPopup);
        Run.Play(1);
    }

    public void TapOnToTheMap() => Until(() => !Hand.TryTap("go on") && Run.Scenes.IsOpen("Meta"));

    /// <summary>Until the dialog stands.</summary>
    public void Lose()
    {
        while (Level.MoveCount > 0) Level.SpendMove();
        Until(() => Dialog is LosePopup);
        Run.Play(.5);
    }

    /// <summary>Loses, and closes the dialog until the level is offered again.</summary>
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
        Run.Get<Prefs>().CutOff();
        base.Dispose();
    }
}
