using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>A bot that plays the open level until it ends. It taps cells and buttons, as a player would.</summary>
public sealed class BotAgent(LevelManager level, Grid grid) : Component
{
    const double SecondsBeforeRetry = .5;

    /// <summary>One for each start.</summary>
    readonly List<Routine> playing = [];

    /// <summary>Chooses the bot's taps. Set it before the start; without one, the bot uses a <see cref="SimpleMind"/>.</summary>
    public IBotMind? Mind { get; set; }

    bool IsLevelOver => level.recentlyStateChanged || level.MoveCount <= 0;

    /// <summary>Starts the bot. After a second start, two bots play the level side by side.</summary>
    public Routine StartRunning()
    {
        Run.Note("Bot: Init");
        var routine = Begin(PlayLevel());
        playing.Add(routine);
        return routine;
    }

    public void Stop()
    {
        Run.Note("Bot: Force Stop");
        foreach (var routine in playing) routine.Stop();
    }

    IEnumerator<Wait> PlayLevel()
    {
        var mind = Mind ?? new SimpleMind(Run.Get<BotChance>());
        yield return Wait.Seconds(.5);
        yield return Wait.Until(() => !level.LoadingState.Any);
        Run.Note("Bot: Start View Grid");
        yield return Wait.Seconds(1);
        while (!IsLevelOver) yield return Wait.For(PlayMove(mind));
        Run.Note("Bot: Level State Finished");
    }

    IEnumerator<Wait> PlayMove(IBotMind mind)
    {
        Run.Note("Bot: Start Find ");
        yield return Wait.Until(() => IsLevelOver || grid.IsSettled);
        int movesLeftBefore = level.MoveCount;
        yield return Wait.Frame;

        var lessonTap = LessonTaps.FindWantedTap(grid);
        if (lessonTap?.Button is { } button) new Hand(Run).TryTap(button);
        else
        {
            var cell = lessonTap?.Cell ?? ChooseCell(mind);
            if (cell != null) grid.UserClickOnCell(cell);
        }

        // If the tap did nothing, the grid is still settled, and this wait ends at once.
        yield return Wait.Until(() => IsLevelOver || level.MoveCount < movesLeftBefore || grid.IsSettled);

        // No move was used: there was nothing to tap, or a lesson didn't allow the tap. Try again a little later.
        if (level.MoveCount == movesLeftBefore) yield return Wait.Seconds(SecondsBeforeRetry);
    }

    /// <returns>The cell that the mind wants to tap. Null if there is none, or if its item can't be tapped.</returns>
    Cell? ChooseCell(IBotMind mind)
    {
        var cell = mind.Choose(grid);
        return cell is { HasContent: true, CurrentItem.CanBeTapped: true } ? cell : null;
    }
}
