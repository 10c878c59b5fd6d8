namespace Wemble.Host;

/// <summary>
/// Puts effects on top of the music, and turns them down before a moment that would be too loud together; the music goes on evenly. It
/// hears everything a little ahead, so it never has to bend a sample; what comes out is so much later.
/// </summary>
sealed class Limiter
{
    /// <summary>Shorter would grip so fast that low notes buzz; longer would be heard as late.</summary>
    public const int AheadFrames = Mixer.Rate / 200;

    const float Ceiling = .94f;
    const double LetsGoSeconds = .12;

    static readonly float letsGo = 1 - (float)Math.Exp(-1 / (LetsGoSeconds * Mixer.Rate));

    readonly float[] music = new float[AheadFrames * 2], effects = new float[AheadFrames * 2], wanted = new float[AheadFrames];
    readonly RunningMean first = new(AheadFrames / 2), second = new(AheadFrames / 2);
    float least = 1, held = 1;
    int place, leastAge;

    public Limiter() => wanted.AsSpan().Fill(1);

    /// <summary>The deepest grip on the samples given out last.</summary>
    public float Gain { get; private set; } = 1;

    /// <param name="whole">The music; the effects are added to it.</param>
    public void Pass(Span<float> whole, ReadOnlySpan<float> loud)
    {
        Gain = 1;
        for (int i = 0; i < whole.Length; i += 2)
        {
            float gain = NextGain(Math.Min(Room(whole[i], loud[i]), Room(whole[i + 1], loud[i + 1])));
            whole[i] = Next(2 * place, whole[i], loud[i], gain);
            whole[i + 1] = Next(2 * place + 1, whole[i + 1], loud[i + 1], gain);
            place = (place + 1) % AheadFrames;
            Gain = Math.Min(Gain, gain);
        }
    }

    static float Room(float beside, float effect) => Math.Clamp((Ceiling - Math.Abs(beside)) / Math.Max(Math.Abs(effect), 1e-6f), 0, 1);

    float Next(int at, float newMusic, float newEffect, float gain)
    {
        float sample = music[at] + effects[at] * gain;
        (music[at], effects[at]) = (newMusic, newEffect);
        return Math.Clamp(sample, -1, 1);  // tunes alone stay below; two of them, as one fades into the other, could touch it
    }

    /// <summary>
    /// Each low value is held until its sample comes out. So a mean of them is low enough by then, and the mean of means gets there evenly.
    /// </summary>
    float NextGain(float room)
    {
        Want(room);
        held = Math.Min(least, held + (1 - held) * letsGo);
        return second.With(first.With(held));
    }

    /// <summary>Keeps <see cref="least"/> the lowest of all that wait.</summary>
    void Want(float gain)
    {
        wanted[place] = gain;
        if (gain <= least) (least, leastAge) = (gain, 0);
        else if (++leastAge == AheadFrames) FindLeast();
    }

    void FindLeast()
    {
        least = 1;
        for (int age = AheadFrames - 1; age >= 0; age--)
        {
            float gain = wanted[(place - age + AheadFrames) % AheadFrames];
            if (gain <= least) (least, leastAge) = (gain, age);
        }
    }

    sealed class RunningMean
    {
        readonly float[] kept;
        double sum;
        int place;

        public RunningMean(int length)
        {
            kept = new float[length];
            kept.AsSpan().Fill(1);
            sum = length;
        }

        public float With(float value)
        {
            sum += value - kept[place];
            kept[place] = value;
            place = (place + 1) % kept.Length;
            return (float)(sum / kept.Length);
        }
    }
}
