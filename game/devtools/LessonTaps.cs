using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>What a lesson on the screen waits for: a button by its name, or a cell.</summary>
public static class LessonTaps
{
    /// <returns>Null: the player may do as they like.</returns>
    public static (string? Button, Cell? Cell)? Wanted(Grid grid)
    {
        var level = grid.LevelManager;
        if (grid.SelectedTool == null && ToolOfLesson(grid) is { } tool) return (tool, null);
        if (level.TutorialAllowCells.Count > 0) return (null, level.TutorialAllowCells.First());
        return level.IsTutorialLockCells ? ("next", null) : null;
    }

    static string? ToolOfLesson(Grid grid) => grid.Object.Parent!.FindBelow<TutorialManager>()?.CurrentStep?.ObjectToHighlight?.FirstOrDefault() switch
    {
        CoreHighlightItems.Trowel => "tool-trowel",
        CoreHighlightItems.Rake => "tool-rake",
        CoreHighlightItems.WaterPipe => "tool-pipe",
        _ => null,
    };
}
