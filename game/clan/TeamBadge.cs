using SkiaSharp;

namespace Wemble.Clan;

/// <summary>A colour and a logo, by their places in the configured lists. It travels as "3,7".</summary>
public readonly record struct TeamBadge(int ColourIndex, int LogoIndex)
{
    static ClanAvatarConfig Lists => ClanConfig.Current.clanAvatarConfig;

    public SKColor Colour => SKColor.Parse(Lists.Colours[ColourIndex]);
    public string Logo => Lists.Logos[LogoIndex];

    /// <summary>Whatever is wrong with it gives both defaults, never one alone.</summary>
    public static TeamBadge Read(string? text) =>
        text?.Split(',') is [var first, var second, ..] && IndexIn(Lists.Colours, first) is { } colour && IndexIn(Lists.Logos, second) is { } logo ? new(colour, logo) : default;

    static int? IndexIn(string[] list, string text) => int.TryParse(text, out int index) && index >= 0 && index < list.Length ? index : null;

    public TeamBadge StepColour(int by) => this with { ColourIndex = (ColourIndex + by + Lists.Colours.Length) % Lists.Colours.Length };
    public TeamBadge StepLogo(int by) => this with { LogoIndex = (LogoIndex + by + Lists.Logos.Length) % Lists.Logos.Length };

    public override string ToString() => $"{ColourIndex},{LogoIndex}";
}
