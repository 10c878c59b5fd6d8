namespace Wemble.ContentBuilder.Sound;

/// <summary>A lute: two gut strings for each note, plucked nearer to their middle, and a deep body.</summary>
sealed class Lute : PluckedString
{
    protected override ReadOnlySpan<double> StringCents => [-1.1, 1.2];
    protected override double PluckPosition => .21;
    protected override double Softness => 1.7;
    protected override ReadOnlySpan<double> BodyHertz => [112, 225, 480];
}
