using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>Lessons that lock their level for good: one that refuses all taps but its own must let its own be done.</summary>
static class LessonChecks
{
    public static IEnumerable<(int Step, string Words)> Of(LevelModel level)
    {
        ToolKind? held = null;
        foreach (var (i, step) in level.TutorialSteps.Index())
        {
            var place = step.TutorialHighlightedCell.Find(light => light is { distableTouch: false, isSelectPreviousCell: false })?.Indexes;
            if (held != null && place == null) yield return (i - 1, NowhereToUse);
            if (held == null && step.IsDisableCell && place is { } at && !CanBeTapped(level, at))
                yield return (i, "a tap there does nothing, and no other is taken: point at a special or a group, or give a tool in the lesson before");
            held = ToolKind.All.FirstOrDefault(tool => TutorialManager.Gives(step, tool.Type));
            if (held?.UnlockLevel > level.levelNumber) yield return (i, $"this tool is closed before level {held.UnlockLevel}: give another one, or none");
        }
        if (held != null) yield return (level.TutorialSteps.Count - 1, NowhereToUse);
    }

    const string NowhereToUse = "nobody can use this tool, nor lay it down: let the next lesson say where, like tap=crate";

    static GridCellModel? CellAt(LevelModel level, Vector2Int at) => level.GridRows.ElementAtOrDefault(at.Y)?.Cells.ElementAtOrDefault(at.X);

    static bool CanBeTapped(LevelModel level, Vector2Int at) => CellAt(level, at) switch
    {
        { Content: ContentType.Rocket or ContentType.Bomb or ContentType.PinWheel } => true,
        { Content: ContentType.ColorTile } tile => Around(level, at).Any(other => other.Content == ContentType.ColorTile && other.ContentColor == tile.ContentColor),
        _ => false,
    };

    static IEnumerable<GridCellModel> Around(LevelModel level, Vector2Int at) =>
        new[] { CellAt(level, new(at.X - 1, at.Y)), CellAt(level, new(at.X + 1, at.Y)), CellAt(level, new(at.X, at.Y - 1)), CellAt(level, new(at.X, at.Y + 1)) }.OfType<GridCellModel>();
}
