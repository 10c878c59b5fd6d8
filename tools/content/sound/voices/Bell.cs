namespace Wemble.ContentBuilder.Sound;

sealed class Bell : RingingThing
{
    // The second tone is almost the same as the first. Together they swell and fade slowly, like those of a real bell.
    protected override ReadOnlySpan<double> ToneRatios => [1, 1.0013, 2, 2.76, 5.4, 8.9];
    protected override double HighToneDecay => .45;
}
