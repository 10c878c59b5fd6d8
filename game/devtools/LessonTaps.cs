using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Tells bots what a level's lesson wants the player to tap next.</summary>
public static class LessonTaps
{
    /// <returns>The name of a button, or a cell. Null if no lesson restricts the player.</returns>
    public static (string? Button, Cell? Cell)? FindWantedTap(Grid grid)
    {
        var level = grid.LevelManager;
        if (grid.SelectedTool == null)  // otherwise the tool's button was tapped already, and the lesson wants a cell
        {
            string? tool = ToolButtonOfLesson(grid);
            if (tool != null) return (tool, null);
        }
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
