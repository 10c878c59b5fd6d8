using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Recommends a tool when the player has few moves and few targets left. It does this once in a level, and once more after each continue.
/// </summary>
sealed class PowerupHintManager(LevelParts parts, LevelHud hud) : Component
{
    const int MaxMovesLeft = 3, MaxTargetsLeft = 3;
    bool wasHintShown;

    protected override void Enabled() => parts.Grid.MoveSpent += CheckForHint;
    protected override void Disabled() => parts.Grid.MoveSpent -= CheckForHint;

    /// <summary>Called when the player continues after a loss. Hides the hint, and allows a new one.</summary>
    public void ResetHintShown()
    {
        wasHintShown = false;
        foreach (var slot in hud.Object.FindAllBelow<ToolSlot>()) slot.StopHint();
    }

    void CheckForHint()
    {
        int targetsLeft = parts.Level.Targets.TotalRemindTarget();
        if (wasHintShown || parts.Level.MoveCount > MaxMovesLeft || targetsLeft > MaxTargetsLeft) return;
        wasHintShown = true;
        var slot = hud.PanelFor(ChooseTool(targetsLeft))?.Object.Find<ToolSlot>();
        slot?.Hint();
    }

    CoreHighlightItems ChooseTool(int targetsLeft)
    {
        if (IsWatermelonNeeded) return CoreHighlightItems.WaterPipe;  // the trowel can't be used on watermelons
        return targetsLeft == 1 ? CoreHighlightItems.Trowel : CoreHighlightItems.Rake;
    }

    bool IsWatermelonNeeded =>
        parts.Level.Targets.CanAcceptAsTarget(ItemType.Watermelon, MatchType.None)
        || parts.Level.Targets.CanAcceptAsTarget(ItemType.WatermelonGiant, MatchType.None);
}
