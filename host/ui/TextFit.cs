using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Breaks the lines of a label so that it fits into its space. PERF: only when the text, its look or the space has changed.
/// </summary>
sealed class TextFit(Label label) : Component, IMeasured
{
    /// <summary>The values for which <see cref="desiredSize"/> was measured.</summary>
    (string Text, float Size, Face Face, float Width, bool RightToLeft) measured;
    Vector2 desiredSize;

    public Vector2 Measure(AvailableSpace space)
    {
        float width = Math.Max(1, space.Width);
        var current = (label.Text, label.Size, label.Face, width, Run.Get<Reading>().RightToLeft);
        if (current == measured) return desiredSize;  // nothing has changed since the last time
        measured = current;
        label.Width = 0;  // shows the text in one line, to find out how long it is
        if (label.TextSize.X > width) label.Width = width;
        desiredSize = label.BoxSize;
        return desiredSize;
    }

    /// <summary>A text that begins at one side needs the whole width, or it would stand in the middle.</summary>
    public void Arrange(Vector2 size)
    {
        if (label.Side != Side.Middle && size.X > desiredSize.X + 1) label.Width = size.X;
    }
}
