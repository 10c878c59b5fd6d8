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

    /// <summary>Reports steps of the level's lesson that the player could never finish.</summary>
    /// <returns>The mistakes, with the index of the lesson's step.</returns>
    public static IEnumerable<(int Step, string Message)> Of(LevelModel level)
    {
        // A step can give the player a free tool. The next step must then name a cell on which to use it.
        ToolKind? toolInHand = null;
        foreach (var (index, step) in level.TutorialSteps.Index())
        {
            // "distableTouch" (the game's spelling) marks cells that can't be tapped. "isSelectPreviousCell" stands for the special that
            // was created last. Its cell is only known while the level is played, so it doesn't count as a cell that the step names.
            var cellToTap = step.TutorialHighlightedCell
                .Find(cell => cell is { distableTouch: false, isSelectPreviousCell: false })?.Indexes;
            if (toolInHand != null && cellToTap == null) yield return (index - 1, NowhereToUse);  // the step that gave the tool

            // A tool can be used on any cell. Without a tool, the tap must do something, if the step refuses all other taps.
            bool mustTapCell = toolInHand == null && step.IsDisableCell && cellToTap != null;
            if (mustTapCell && !CanBeTapped(level, cellToTap!.Value)) yield return (index, TapDoesNothing);

            toolInHand = ToolKind.All.FirstOrDefault(tool => TutorialManager.IsFreeInStep(step, tool.Type));
            if (toolInHand?.UnlockLevel > level.levelNumber)
                yield return (index, $"this tool is closed before level {toolInHand.UnlockLevel}: give another one, or none");
        }
        if (toolInHand != null) yield return (level.TutorialSteps.Count - 1, NowhereToUse);
    }

    static GridCellModel? CellAt(LevelModel level, int x, int y) => level.GridRows.ElementAtOrDefault(y)?.Cells.ElementAtOrDefault(x);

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
}
