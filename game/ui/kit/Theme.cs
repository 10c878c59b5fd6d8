using SkiaSharp;

namespace Wemble.Ui;

/// <summary>The colours, measures and speeds that all screens share. Sizes are for 1920 x 1080.</summary>
public static class Theme
{
    public static readonly SKColor Ink = new(0xFF5A2E3E), SoftInk = new(0xFF8A5A4E), White = new(0xFFFFFFFF), CreamWhite = new(0xFFFFF9E8);
    public static readonly SKColor Greyed = new(0xFF716466);

    public const float Title = 74, Heading = 44, Counter = 36, Body = 36, Small = 26;

    /// <summary>Between parts; inside plates; to the edges of the screen.</summary>
    public const float Gap = 24, Inner = 16, Margin = 28;

    /// <summary>What every window shows: groups of this size stay together on wider and higher ones.</summary>
    public const float ScreenWidth = 1920, ScreenHeight = 1080;

    /// <summary>The outline and the drop of white words, in shares of their size.</summary>
    public const float Edge = .08f;

    public static void Apply(Run run) => run.Get<TextTheme>().Apply = label =>
    {
        label.Size = Body;
        label.Colour = Ink;
    };
}
