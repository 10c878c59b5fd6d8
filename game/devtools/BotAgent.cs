using Wemble.Board;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Plays the running level through the same taps as a player, until it ends.</summary>
public sealed class BotAgent(LevelManager level, Grid grid) : Component
{
    // The board may refuse a tap; then the bot looks again instead of waiting for ever.
    const double MostSecondsForAMove = 10;

    Routine? observer;

    /// <summary>Set before it starts; by default it plays simply.</summary>
    public IBotMind? Mind { get; set; }

    public void StartRunning()
    {
        Run.Note("Bot: Init");
        observer = Begin(Observe());
    }

    public void Stop()
    {
        Run.Note("Bot: Force Stop");
        observer?.Stop();
    }

    IEnumerator<Wait> Observe()
    {
        var mind = Mind ?? new SimpleMind(Run.Show);
        yield return Wait.Seconds(.5);
        yield return Wait.Until(() => !level.LoadingState.Any);
        Run.Note("Bot: Start View Grid");
        yield return Wait.Seconds(1);
        while (!level.recentlyStateChanged && level.MoveCount > 0)
        {
            Run.Note("Bot: Start Find ");
            yield return Wait.Until(() => grid.ChainManager.IsUpToDate);
            int before = level.MoveCount;
            yield return Wait.Frame;
            if (mind.Choose(grid) is { HasContent: true } cell) grid.UserClickOnCell(cell);
            double patience = Clock.Time + MostSecondsForAMove;
            yield return Wait.Until(() => level.MoveCount <= 0 || level.MoveCount < before || level.recentlyStateChanged || Clock.Time > patience);
        }
        Run.Note("Bot: Level State Finished");
    }
}
