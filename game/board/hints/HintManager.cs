using Wemble.Host;

namespace Wemble.Board;

/// <summary>Shakes a good group when the player has looked at a quiet board for a while.</summary>
public sealed class HintManager(Grid grid)
{
    const double SecondsToHint = 2;
    double quietSince;

    /// <summary>The group that was shown last.</summary>
    public ChainInfo? LastShown { get; private set; }

    public void Reset() => quietSince = grid.Clock.Time;

    internal void LateFrame()
    {
        if (grid.FallManager.IsPaused) Reset();
        else if (grid.Clock.Time - quietSince > SecondsToHint && grid.ChainManager.Chains.Count > 0
            && !grid.LevelManager.IsTutorialLockSystems && !grid.LevelManager.recentlyStateChanged) Show();
    }

    void Show()
    {
        Reset();
        LastShown = Choose();
        foreach (var cell in LastShown.Cells)
            if (cell.HasContent) cell.CurrentItem!.PlayHintAnimation();
    }

    /// <summary>Groups that leave a special first, then large ones; among equals those that the level asks for, then chance.</summary>
    internal ChainInfo Choose()
    {
        var best = grid.ChainManager.Chains.GroupBy(Priority).MinBy(group => group.Key)!.ToList();
        var wanted = best.FindAll(IsWanted);
        if (wanted.Count > 0) best = wanted;
        return best[grid.Run.Show.Next(best.Count)];
    }

    bool IsWanted(ChainInfo chain) => chain.Cells[0].CurrentItem is { } item && grid.Targets.CanAcceptAsTarget(item.ItemType, item.MatchType);

    static int Priority(ChainInfo chain) => (chain.CanGenerateSpecialItem, chain.Size > 3) switch
    {
        (true, true) => 0,
        (true, false) => 1,
        (false, true) => 2,
        _ => 3,
    };
}
