using Wemble.Level;

namespace Wemble.Board;

/// <summary>Shakes a good group if the player hasn't made a move for a while.</summary>
public sealed class HintManager(Grid grid)
{
    const double SecondsToHint = 2;

    /// <summary>When the player made the last move or saw the last hint.</summary>
    double quietSince;

    /// <summary>The group of the last hint.</summary>
    public ChainInfo? LastShown { get; private set; }

    /// <summary>Called when something happens on the board. The next hint then comes after the full time again.</summary>
    public void Reset() => quietSince = grid.Clock.Time;

    internal void LateFrame()
    {
        var level = grid.LevelManager;
        if (grid.FallManager.IsPaused || grid.TouchLocker.Any || level.LoadingState.Any)
        {
            Reset();
            return;
        }
        if (grid.Clock.Time - quietSince <= SecondsToHint) return;
        if (grid.ChainManager.Chains.Count == 0) return;
        if (level.IsTutorialLockSystems) return;  // a lesson tells the player what to tap
        if (level.Outcome != LevelOutcome.Playing) return;
        ShowHint();  // the next hint comes after SecondsToHint again
    }

    void ShowHint()
    {
        LastShown = ChooseGroup(grid.Run.VisualRandom);
        quietSince = grid.Clock.Time;
        foreach (var cell in LastShown.Cells)
            if (cell.HasContent) cell.CurrentItem!.PlayHintAnimation();
    }

    /// <summary>Chooses the most useful group, or one of them at random.</summary>
    internal ChainInfo ChooseGroup(Random random)
    {
        var best = grid.ChainManager.Chains.GroupBy(PriorityOf).MinBy(samePriority => samePriority.Key)!.ToList();
        return best[random.Next(best.Count)];
    }

    /// <summary>0 is the best: groups that leave a special come first, then large groups.</summary>
    static int PriorityOf(ChainInfo chain) => (chain.CanGenerateSpecialItem, chain.Size > 3) switch
    {
        (true, true) => 0,
        (true, false) => 1,
        (false, true) => 2,
        _ => 3,
    };
}
