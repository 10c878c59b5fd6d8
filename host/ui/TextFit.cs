using System.Numerics;

namespace Wemble.Host;

/// <summary>Gives a label its room. The words are laid out anew only when they or their room change.</summary>
sealed class TextFit(Label label) : Component, IMeasured
{
    (string Text, float Size, Face Face, float Room, bool RightToLeft) known;
    Vector2 natural;

    public Vector2 Measure(AvailableSpace room)
    {
        float width = Math.Max(1, room.Width);
        var now = (label.Text, label.Size, label.Face, width, Run.Get<Reading>().RightToLeft);
        if (now == known) return natural;
        known = now;
        label.Width = 0;
        if (label.TextSize.X > width) label.Width = width;
        return natural = label.BoxSize;
    }

    public void Arrange(Vector2 size)
    {
        if (label.Side != Side.Middle && size.X > natural.X + 1) label.Width = size.X;
    }
}
