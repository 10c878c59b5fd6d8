using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>
/// Finds lessons that the player could never finish. A lesson refuses all taps but the one that it asks for, so that tap must be possible.
/// </summary>
static class LessonChecks
{
    const string NowhereToUse = "nobody can use this tool, nor lay it down: let the next lesson say where, like tap=crate";
    const string TapDoesNothing =
        "a tap there does nothing, and no other is taken: point at a special or a group, or give a tool in the lesson before";

    /// <summary>Checks all steps on the level's first board. Later boards can't be known, because random tiles fall in.</summary>
    /// <returns>The mistakes in the level's lesson, each with the index of its step.</returns>
    public static IEnumerable<(int Step, string Message)> Of(LevelModel level)
    {
        var steps = level.TutorialSteps;
        for (int i = 0; i < steps.Count; i++)
        {
            var cellToTap = CellToTap(steps[i]);
            bool allowsOnlyOneTap = steps[i].IsDisableCell && cellToTap != null;
            // If the step before has given a tool, the player uses it now. A tool needs no group or special.
            bool hasTool = i > 0 && FreeToolOf(steps[i - 1]) != null;
            if (allowsOnlyOneTap && !hasTool && !CanBeTapped(level, cellToTap!.Value)) yield return (i, TapDoesNothing);

            var newTool = FreeToolOf(steps[i]);
            if (newTool == null) continue;
            if (newTool.UnlockLevel > level.levelNumber)
                yield return (i, $"this tool is closed before level {newTool.UnlockLevel}: give another one, or none");
            bool saysWhereToUseIt = i + 1 < steps.Count && CellToTap(steps[i + 1]) != null;
            if (!saysWhereToUseIt) yield return (i, NowhereToUse);
        }
    }

    /// <returns>
    /// The cell that the player has to tap. Null if the step names none, or only "the special that was created last", wherever it lies.
    /// </returns>
    static Vector2Int? CellToTap(CoreTutorialStep step) =>
        step.TutorialHighlightedCell.Find(cell => cell is { distableTouch: false, isSelectPreviousCell: false })?.Indexes;

    /// <returns>The tool that the step gives to the player, for use in the next step. Null if it gives none.</returns>
    static ToolKind? FreeToolOf(CoreTutorialStep step) =>
        ToolKind.All.FirstOrDefault(tool => TutorialManager.StepGivesTool(step, tool.Type));

    /// <summary>Whether there is a special, or a tile with a neighbour of the same colour.</summary>
    static bool CanBeTapped(LevelModel level, Vector2Int place)
    {
        var cell = CellAt(level, place.X, place.Y);
        if (cell == null) return false;
        if (cell.Content is ContentType.Rocket or ContentType.Bomb or ContentType.PinWheel) return true;
        if (cell.Content != ContentType.ColorTile) return false;
        GridCellModel?[] neighbours =
        [
            CellAt(level, place.X - 1, place.Y), CellAt(level, place.X + 1, place.Y),
            CellAt(level, place.X, place.Y - 1), CellAt(level, place.X, place.Y + 1),
        ];
        return neighbours.Any(other => other?.Content == ContentType.ColorTile && other.ContentColor == cell.ContentColor);
    }

    static GridCellModel? CellAt(LevelModel level, int x, int y) => level.GridRows.ElementAtOrDefault(y)?.Cells.ElementAtOrDefault(x);
}
