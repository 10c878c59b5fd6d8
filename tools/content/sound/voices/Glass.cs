namespace Wemble.ContentBuilder.Sound;

sealed class Glass : Partials
{
    protected override ReadOnlySpan<double> Tones => [1, 1.59, 2.33, 3.18, 4.61, 6.3, 8.2];
    protected override double Haste => .3;
}
