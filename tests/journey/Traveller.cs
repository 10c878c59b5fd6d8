using System.Numerics;
using Wemble.Board;
using Wemble.DevTools;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Journey;

/// <summary>Plays the game as a player does, from the map into levels and back, by nothing but taps. It looks a few times a second.</summary>
sealed class Traveller(Run run)
{
    const double BetweenLooks = .25, Patience = 90;
    const int MostTries = 30;

    readonly Hand hand = new(run);
    readonly IBotMind mind = new PlannerMind(run.Show);
    string lastSight = "";
    double sightSince;
    int level, tries;

    public void Travel(Func<bool> isThere)
    {
        while (!isThere())
        {
            run.Play(BetweenLooks);
            NoticeStandstill();
            Look();
        }
    }

    public void Travel(double seconds)
    {
        double end = run.Clock.Time + seconds;
        Travel(() => run.Clock.Time >= end);
    }

    void NoticeStandstill()
    {
        var popups = MainContainer.PopupManager;
        string sight = $"{run.Scenes.Active}, {popups?.Top?.GetType().Name ?? "no dialog"}, level {MainContainer.MetaInventory.LastLevel}, {CoreContainer.LevelManager?.MoveCount} moves";
        if (sight != lastSight) (lastSight, sightSince) = (sight, run.Clock.Time);
        else if (run.Clock.Time > sightSince + Patience) throw new TimeoutException($"Nothing happens any more: {sight}");
    }

    void Look()
    {
        if (MainContainer.LoadingCanvas.IsActive) return;
        switch (MainContainer.PopupManager?.Top)
        {
            case null when CoreContainer.LevelManager is { } level: PlayMove(level.Grid); break;
            case null: Tap("play"); break;
            case HeartPopup: run.Clock.Shift(TimeSpan.FromHours(3)); hand.Key(EditKey.Back); break;
            case LevelStartPanelManager: CountTry(); Tap("play"); break;
            case BoosterUnlockPopup: Tap("take"); break;
            case LosePopup: Tap(run.Show.Next(2) == 0 && MainContainer.MetaInventory.CurrentCoin >= CoreContainer.LevelLoss!.Offer.Price ? "continue" : "close"); break;
            case WinPopup or RewardDialog: Tap("go on"); break;
            default: hand.Key(EditKey.Back); break;
        }
    }

    void CountTry()
    {
        int now = MainContainer.MetaInventory.LastLevel;
        tries = now == level ? tries + 1 : 1;
        level = now;
        if (tries > MostTries) throw new TimeoutException($"Level {level} is too hard: {MostTries} tries were not enough.");
    }

    /// <summary>What can't be tapped yet is tapped at the next look.</summary>
    void Tap(string name)
    {
        try { hand.Tap(name); }
        catch (InvalidOperationException) { }
    }

    void PlayMove(Grid grid)
    {
        if (grid.LevelManager.recentlyStateChanged || !grid.AcceptsTaps || !grid.ChainManager.IsUpToDate) return;
        var allowed = grid.LevelManager.TutorialAllowCells;
        if (grid.SelectedTool == null && ToolOfLesson(grid) is { } tool) Tap(tool);
        else if (allowed.Count > 0) TapCell(allowed.First());
        else if (grid.LevelManager.IsTutorialLockCells) Tap("next");
        else if (mind.Choose(grid) is { } cell) TapCell(cell);
    }

    static string? ToolOfLesson(Grid grid) => grid.Object.Parent!.FindBelow<TutorialManager>()?.CurrentStep?.ObjectToHighlight?.FirstOrDefault() switch
    {
        CoreHighlightItems.Trowel => "tool-trowel",
        CoreHighlightItems.Rake => "tool-rake",
        CoreHighlightItems.WaterPipe => "tool-pipe",
        _ => null,
    };

    void TapCell(Cell cell) => hand.TapAt(cell.Grid.Object.Parent!.FindBelow<Camera>()!.ToPixel(cell.WorldPosition));
}
