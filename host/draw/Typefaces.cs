/*
 * Fetches both typefaces once, at construction, so that later lookups only choose between them.
 */
using SkiaSharp;

namespace Wemble.Host;

/// <summary>The typeface of each hand.</summary>
sealed class Typefaces(Run run)
{
    readonly SKTypeface display = run.Get<Fonts>().Of("Lalezar"), speech = run.Get<Fonts>().Of("Vazirmatn", 900);

    /// <summary>
    /// Any value other than Display gets the speech typeface.
    /// </summary>
    public SKTypeface Of(Face face) => face == Face.Display ? display : speech;
}
