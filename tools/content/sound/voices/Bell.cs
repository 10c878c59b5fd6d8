namespace Wemble.ContentBuilder.Sound;

sealed class Bell : Partials
{
    protected override ReadOnlySpan<double> Tones => [1, 1.0013, 2, 2.76, 5.4, 8.9];  // the second beats slowly against the first
    protected override double Haste => .45;
}
