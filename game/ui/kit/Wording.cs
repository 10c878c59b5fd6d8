using SkiaSharp;

namespace Wemble.Ui;

/// <summary>How texts look; each returns the label.</summary>
public static class Wording
{
    public static Label Sized(this Label label, float size)
    {
        label.Resize(size);
        return label;
    }

    /// <param name="lip">Of the outline and drop around white words; clear: plain.</param>
    public static Label Coloured(this Label label, SKColor colour, SKColor lip = default)
    {
        label.Colour = colour;
        label.Edge = lip;
        label.Resize(label.Size);
        return label;
    }

    /// <summary>Lettered as people speak: for long texts.</summary>
    public static Label Spoken(this Label label)
    {
        label.Face = Face.Speech;
        return label;
    }

    /// <summary>One line that gets smaller instead of breaking.</summary>
    public static Label OneLine(this Label label)
    {
        label.ShrinkToFit = true;
        return label;
    }

    internal static void Resize(this Label label, float size)
    {
        label.Size = size;
        label.EdgeWidth = label.Drop = label.Edge.Alpha > 0 ? size * Theme.Edge : 0;
    }
}
