using SkiaSharp;

namespace Wemble.Clan;

/// <summary>
/// The badge of a team: the indexes of a colour and a logo in the lists of the settings. The server stores it as text, such as "3,7".
/// </summary>
public readonly record struct TeamBadge(int ColourIndex, int LogoIndex)
{
    static ClanAvatarConfig Lists => ClanConfig.Current.clanAvatarConfig;

    public SKColor Colour => SKColor.Parse(Lists.Colours[ColourIndex]);
    public string Logo => Lists.Logos[LogoIndex];

    /// <summary>If any part of the text is wrong, the result has the default colour and the default logo.</summary>
    public static TeamBadge Read(string? text)
    {
        if (text?.Split(',') is not [var colourText, var logoText, ..]) return default;
        int? colour = IndexIn(Lists.Colours, colourText);
        int? logo = IndexIn(Lists.Logos, logoText);
        return colour == null || logo == null ? default : new(colour.Value, logo.Value);
    }

    static int? IndexIn(string[] list, string text) =>
        int.TryParse(text, out int index) && index >= 0 && index < list.Length ? index : null;

    /// <param name="step">1 for the next colour, -1 for the one before.</param>
    public TeamBadge StepColour(int step) => this with { ColourIndex = (ColourIndex + step + Lists.Colours.Length) % Lists.Colours.Length };
    public TeamBadge StepLogo(int step) => this with { LogoIndex = (LogoIndex + step + Lists.Logos.Length) % Lists.Logos.Length };

    public override string ToString() => $"{ColourIndex},{LogoIndex}";
}
