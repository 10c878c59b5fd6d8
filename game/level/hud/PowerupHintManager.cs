using Wemble.Board;

namespace Wemble.Level;

/// <summary>Near the end of a level, once, it points at the tool that would help most.</summary>
sealed class PowerupHintManager(LevelParts parts, LevelHud hud) : Component
{
    const int LastMoves = 3, MostTargetsLeft = 3;
    bool isShown;

    protected override void Enabled() => parts.Grid.MoveSpent += CheckForHint;
    protected override void Disabled() => parts.Grid.MoveSpent -= CheckForHint;

    /// <summary>The player goes on after a loss: the last hint ends, and one more is allowed.</summary>
    public void ResetHintShown()
    {
        isShown = false;
        foreach (var slot in hud.Object.FindAllBelow<ToolSlot>()) slot.StopHint();
    }

    void CheckForHint()
    {
        int open = parts.Level.Targets.TotalRemindTarget();
        if (parts.Level.MoveCount > LastMoves || isShown || open > MostTargetsLeft) return;
        isShown = true;
        var tool = IsMelonWanted ? CoreHighlightItems.WaterPipe : open == 1 ? CoreHighlightItems.Trowel : CoreHighlightItems.Rake;
        if (hud.PanelFor(tool)?.Object.Find<ToolSlot>() is { } slot) slot.Hint();
    }

    bool IsMelonWanted =>
        parts.Level.Targets.CanAcceptAsTarget(ItemType.Watermelon, MatchType.None)
        || parts.Level.Targets.CanAcceptAsTarget(ItemType.WatermelonGiant, MatchType.None);
}
