using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Plays the running level through the same taps as a player, until it ends.</summary>
public sealed class BotAgent(LevelManager level, Grid grid) : Component
{
    const double SecondsToLookAgain = .5;

    Routine? observer;

    /// <summary>Set before it starts; by default it plays simply.</summary>
    public IBotMind? Mind { get; set; }

    bool IsOver => level.recentlyStateChanged || level.MoveCount <= 0;

    /// <summary>One bot plays a level: a second start begins it anew.</summary>
    public Routine StartRunning()
    {
        Run.Note("Bot: Init");
        observer?.Stop();
        return observer = Begin(GameObserver());
    }

    public void Stop()
    {
        Run.Note("Bot: Force Stop");
        observer?.Stop();
    }

    IEnumerator<Wait> GameObserver()
    {
        var mind = Mind ?? new SimpleMind(Run.Get<BotChance>());
        yield return Wait.Seconds(.5);
        yield return Wait.Until(() => !level.LoadingState.Any);
        Run.Note("Bot: Start View Grid");
        yield return Wait.Seconds(1);
        while (!IsOver) yield return Wait.For(Turn(mind));
        Run.Note("Bot: Level State Finished");
    }

    IEnumerator<Wait> Turn(IBotMind mind)
    {
        Run.Note("Bot: Start Find ");
        yield return Wait.Until(() => IsOver || grid.IsSettled);
        int before = level.MoveCount;
        yield return Wait.Frame;
        if (LessonTaps.Wanted(grid)?.Button is { } button) new Hand(Run).TryTap(button);
        else if (mind.Choose(grid) is { HasContent: true, CurrentItem.CanBeTapped: true } cell) grid.UserClickOnCell(cell);
        yield return Wait.Until(() => IsOver || level.MoveCount < before || grid.IsSettled);
        // There was nothing to tap, or a lesson refused it.
        if (level.MoveCount == before) yield return Wait.Seconds(SecondsToLookAgain);
    }
}
