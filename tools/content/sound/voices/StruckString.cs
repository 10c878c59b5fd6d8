namespace Wemble.ContentBuilder.Sound;

/// <summary>A santur, the zither that is played with light hammers: three strings for each note.</summary>
sealed class StruckString : PluckedString
{
    protected override ReadOnlySpan<double> StringCents => [-2.6, .4, 2.9];
    protected override double PluckPosition => .12;
    protected override double Softness => 1;
    protected override ReadOnlySpan<double> BodyHertz => [190, 430, 1050];
}
