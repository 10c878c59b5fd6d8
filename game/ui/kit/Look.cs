using SkiaSharp;

namespace Wemble.Ui;

/// <summary>
/// The colours of a panel. In a level they show its difficulty: turquoise for normal levels, crimson for hard ones, purple with gold for
/// very hard ones. Other dialogs may use any of them.
/// </summary>
/// <param name="Ending">The ending of the names of the pictures in these colours, such as "-hard" in "panel-hard".</param>
/// <param name="Outline">The colour around white text on these panels.</param>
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
