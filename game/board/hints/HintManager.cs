namespace Wemble.Board;

/// <summary>Shakes a good group when the player has looked at a quiet board for a while.</summary>
public sealed class HintManager(Grid grid)
{
    const double SecondsToHint = 2, UrgeSeconds = .55;
    const int HintsToUrge = 3;
    double quietSince;
    int inARow;

    /// <summary>The group that was shown last.</summary>
    public ChainInfo? LastShown { get; private set; }

    /// <summary>The same, for a moment, once the player has let some hints go by: it is pointed out more plainly.</summary>
    public ChainInfo? HighlightedHint => inARow >= HintsToUrge && grid.Clock.Time - quietSince < UrgeSeconds ? LastShown : null;

    /// <summary>Something has happened on the board: the player needs no help yet.</summary>
    public void Reset() => (quietSince, inARow) = (grid.Clock.Time, 0);

    internal void LateFrame()
    {
        var level = grid.LevelManager;
        if (grid.FallManager.IsPaused || grid.TouchLocker.Any || level.LoadingState.Any) Reset();
        else if (grid.Clock.Time - quietSince > SecondsToHint && grid.ChainManager.Chains.Count > 0 && !level.IsTutorialLockSystems && !level.recentlyStateChanged) Show();
    }

    void Show()
    {
        (LastShown, quietSince) = (Choose(grid.Run.VisualRandom), grid.Clock.Time);
        inARow++;
        foreach (var cell in LastShown.Cells)
            if (cell.HasContent) cell.CurrentItem!.PlayHintAnimation();
    }

    /// <summary>Groups that leave a special first, then large ones; among equals those that the level asks for, then chance.</summary>
    internal ChainInfo Choose(Random chance)
    {
        var best = grid.ChainManager.Chains.GroupBy(Priority).MinBy(group => group.Key)!.ToList();
        var wanted = best.FindAll(CountsForTarget);
        if (wanted.Count > 0) best = wanted;
        return best[chance.Next(best.Count)];
    }

    bool CountsForTarget(ChainInfo chain) => chain.Cells[0].CurrentItem is { } item && grid.Targets.CanAcceptAsTarget(item.ItemType, item.MatchType);

    static int Priority(ChainInfo chain) => (chain.CanGenerateSpecialItem, chain.Size > 3) switch
    {
        (true, true) => 0,
        (true, false) => 1,
        (false, true) => 2,
        _ => 3,
    };
}
