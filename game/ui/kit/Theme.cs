using SkiaSharp;

namespace Wemble.Ui;

/// <summary>The colours, sizes and distances that all screens share, in pixels of a screen of 1920 x 1080.</summary>
public static class Theme
{
    public static readonly SKColor Ink = new(0xFF5A2E3E), SoftInk = new(0xFF8A5A4E), White = new(0xFFFFFFFF), CreamWhite = new(0xFFFFF9E8);
    public static readonly SKColor Greyed = new(0xFF716466);

    /// <summary>Text sizes.</summary>
    public const float Title = 74, Heading = 44, Counter = 36, Body = 36, Small = 26;

    /// <summary>Free space: between parts, inside plates, and at the edges of the screen.</summary>
    public const float Gap = 24, Inner = 16, Margin = 28;

    /// <summary>The area that every window shows. On wider or higher windows, groups of this size stay together.</summary>
    public const float ScreenWidth = 1920, ScreenHeight = 1080;

    /// <summary>The width of a text's outline, and the distance of its shadow, as shares of the text size.</summary>
    public const float OutlineWidth = .08f;

    /// <summary>Gives every new label the default size and colour.</summary>
    public static void Apply(Run run) => run.Get<TextTheme>().Apply = label =>
    {
        label.Size = Body;
        label.Colour = Ink;
    };
}
