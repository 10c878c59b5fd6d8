/*
 * Holds the alpha values of a fade; its timing and direction are inherited.
 */
namespace Wemble.Ui;

public sealed record MiniTweenFadeProperties : MiniTweenBaseProperties
{
    /// <summary>
    /// The goal of the fade, or its start if From is set.
    /// </summary>
    public float Alpha { get; init; }
    public float CurrentAlpha { get; init; }
}
