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
        // The free tool that the step before has given to the player. The next step must name a cell on which to use it.
        ToolKind? toolToUse = null;
        foreach (var (index, step) in level.TutorialSteps.Index())
        {
            // "distableTouch" (the game's spelling) marks cells that can't be tapped. "isSelectPreviousCell" stands for the special that
            // was created last. Its cell is only known while the level is played, so it doesn't count as a cell that the step names.
            var cellToTap = step.TutorialHighlightedCell
                .Find(cell => cell is { distableTouch: false, isSelectPreviousCell: false })?.Indexes;
            if (toolToUse != null && cellToTap == null) yield return (index - 1, NowhereToUse);  // the step that gave the tool

            // If the step allows only one tap, that tap must do something. Tools can be used on any cell.
            bool allowsOnlyOneTap = step.IsDisableCell && cellToTap != null;
            if (allowsOnlyOneTap && toolToUse == null && !CanBeTapped(level, cellToTap!.Value)) yield return (index, TapDoesNothing);

            toolToUse = ToolKind.All.FirstOrDefault(tool => TutorialManager.IsFreeInStep(step, tool.Type));
            if (toolToUse?.UnlockLevel > level.levelNumber)
                yield return (index, $"this tool is closed before level {toolToUse.UnlockLevel}: give another one, or none");
        }
        if (toolToUse != null) yield return (level.TutorialSteps.Count - 1, NowhereToUse);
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
