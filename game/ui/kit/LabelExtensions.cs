using SkiaSharp;

namespace Wemble.Ui;

/// <summary>Methods that set the look of a text. Each returns the label, so that calls can be chained.</summary>
public static class LabelExtensions
{
    /// <summary>Sets the size of the letters. The outline and the shadow get wider with it.</summary>
    public static Label Sized(this Label label, float size)
    {
        label.Size = size;
        bool hasOutline = label.OutlineColour.Alpha > 0;
        float outlineWidth = hasOutline ? size * Theme.OutlineWidth : 0;
        label.OutlineWidth = outlineWidth;
        label.ShadowOffset = outlineWidth;
        return label;
    }

    /// <param name="outline">The colour of the outline and the shadow below the letters. Transparent: none.</param>
    public static Label Coloured(this Label label, SKColor colour, SKColor outline = default)
    {
        label.Colour = colour;
        label.OutlineColour = outline;
        return label.Sized(label.Size);  // gives the new outline its width
    }

    /// <summary>
    /// For large letters on paper, on which a light outline of the usual width looks like a stain. Set the size before calling this.
    /// </summary>
    public static Label WithThinOutline(this Label label)
    {
        label.OutlineWidth /= 2;
        label.ShadowOffset = 0;
        return label;
    }

    /// <summary>Uses the speech font, which is easier to read in long texts.</summary>
    public static Label InSpeechFont(this Label label)
    {
        label.Face = Face.Speech;
        return label;
    }

    /// <summary>Keeps the text on one line. If it is too long, its letters get smaller.</summary>
    public static Label OneLine(this Label label)
    {
        label.ShrinkToFit = true;
        return label;
    }
}
