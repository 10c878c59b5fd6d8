/*
 * Gives RingingThing seven tones to add up.
 */
namespace Wemble.ContentBuilder.Sound;

sealed class Glass : RingingThing
{
    protected override ReadOnlySpan<double> ToneRatios => [1, 1.59, 2.33, 3.18, 4.61, 6.3, 8.2];
    /// <summary>
    /// Ratio 8.2 fades 3.16 times faster than 1.
    /// </summary>
    protected override double HighToneDecay => .3;
}
