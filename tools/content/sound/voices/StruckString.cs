namespace Wemble.ContentBuilder.Sound;

/// <summary>The struck zither: three strings to a note, light hammers.</summary>
sealed class StruckString : PluckedString
{
    protected override ReadOnlySpan<double> Choir => [-2.6, .4, 2.9];
    protected override double PluckedAt => .12;
    protected override double KnockLength => 1;
    protected override ReadOnlySpan<double> Body => [190, 430, 1050];
}
