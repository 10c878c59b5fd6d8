using SkiaSharp;

namespace Wemble.Ui;

/// <summary>How the plates of a screen show the difficulty of its level: turquoise, crimson, or purple with gold.</summary>
public sealed record Look(string Ending, SKColor Outline)
{
    public static readonly Look
        Normal = new("", new(0xFF0B6974)),
        Hard = new("-hard", new(0xFF8E0F36)),
        Super = new("-super", new(0xFF4A1C8C));

    public static Look Of(DifficultyUi difficulty) => difficulty switch
    {
        DifficultyUi.Difficult => Hard,
        DifficultyUi.Super => Super,
        _ => Normal,
    };
}
