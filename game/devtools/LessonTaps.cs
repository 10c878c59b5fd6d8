using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Tells bots what a level's lesson wants the player to tap next.</summary>
public static class LessonTaps
{
    /// <returns>Either the name of a button or a cell. Null if no lesson restricts the player.</returns>
    public static (string? Button, Cell? Cell)? FindWantedTap(Grid grid)
    {
        var level = grid.LevelManager;

        // A lesson about a tool first wants the tool's button. When the tool is selected, it wants a cell.
        string? toolButton = grid.SelectedTool == null ? ToolButtonOfLesson(grid) : null;
        if (toolButton != null) return (toolButton, null);
        if (level.TutorialAllowCells.Count > 0) return (null, level.TutorialAllowCells.First());

        // All cells are locked: the lesson shows a text, and waits until the player taps "next".
        return level.IsTutorialLockCells ? ("next", null) : null;
    }

    static string? ToolButtonOfLesson(Grid grid)
    {
        var step = grid.Object.Parent!.FindBelow<TutorialManager>()?.CurrentStep;
        return step?.ObjectToHighlight?.FirstOrDefault() switch
        {
            CoreHighlightItems.Trowel => "tool-trowel",
            CoreHighlightItems.Rake => "tool-rake",
            CoreHighlightItems.WaterPipe => "tool-pipe",
            _ => null,
        };
    }
}
