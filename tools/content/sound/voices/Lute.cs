namespace Wemble.ContentBuilder.Sound;

/// <summary>Two gut strings, plucked nearer to the middle, over a deep body.</summary>
sealed class Lute : PluckedString
{
    protected override ReadOnlySpan<double> Choir => [-1.1, 1.2];
    protected override double PluckedAt => .21;
    protected override double KnockLength => 1.7;
    protected override ReadOnlySpan<double> Body => [112, 225, 480];
}
