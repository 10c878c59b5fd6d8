namespace Wemble.Host;

/// <summary>
/// Adds the effects to the music. Where both together would be too loud for the device, it turns the effects down, but not the music. To do
/// that gradually, it has to know a little ahead what comes, so everything is delayed by <see cref="AheadFrames"/>.
/// </summary>
sealed class Limiter
{
    /// <summary>How far the limiter looks ahead. With less, low notes would buzz, with more the player would hear the delay.</summary>
    public const int AheadFrames = Mixer.Rate / 200;

    const float MaxLevel = .94f;
    const double RecoverySeconds = .12;

    static readonly float recoveryPerFrame = 1 - (float)Math.Exp(-1 / (RecoverySeconds * Mixer.Rate));

    // Ring buffers with the frames that are delayed, and how loud the effects may be in each.
    readonly float[] music = new float[AheadFrames * 2], effects = new float[AheadFrames * 2], allowedGains = new float[AheadFrames];
    readonly RunningMean firstMean = new(AheadFrames / 2), secondMean = new(AheadFrames / 2);

    /// <summary>The lowest of the allowed gains, and how many frames ago it was added.</summary>
    float lowestGain = 1;
    int framesSinceLowest;
    float heldGain = 1;
    int position;

    public Limiter() => allowedGains.AsSpan().Fill(1);

    /// <summary>The lowest gain that the effects had in the last call. 1 means that they weren't turned down.</summary>
    public float LowestEffectsGain { get; private set; } = 1;

    /// <summary>Adds the effects to the music. The sum comes out a little later, so that loud effects can be turned down in time.</summary>
    /// <param name="sum">Contains the newest music, and is filled with the delayed sum.</param>
    public void AddEffects(Span<float> sum, ReadOnlySpan<float> newEffects)
    {
        LowestEffectsGain = 1;
        for (int left = 0; left < sum.Length; left += 2)
        {
            int right = left + 1;
            float allowedLeft = AllowedGain(sum[left], newEffects[left]);
            float allowedRight = AllowedGain(sum[right], newEffects[right]);
            AddAllowedGain(Math.Min(allowedLeft, allowedRight));

            // The oldest frame comes out now. If a newer frame is too loud, the gain goes down step by step until that frame comes out.
            float gainOfOldest = NextGain();

            // StoreAndMixOldest returns the sum of the oldest music and effect, and stores the newest ones in their place.
            int place = 2 * position;
            sum[left] = StoreAndMixOldest(place, sum[left], newEffects[left], gainOfOldest);
            sum[right] = StoreAndMixOldest(place + 1, sum[right], newEffects[right], gainOfOldest);
            position = (position + 1) % AheadFrames;
            LowestEffectsGain = Math.Min(LowestEffectsGain, gainOfOldest);
        }
    }

    /// <summary>How loud an effect may be beside this music, from 0 to 1.</summary>
    static float AllowedGain(float music, float effect) =>
        Math.Clamp((MaxLevel - Math.Abs(music)) / Math.Max(Math.Abs(effect), 1e-6f), 0, 1);

    /// <summary>Puts a new sample into each buffer. Returns the sum of the oldest music and effect, which were in their place.</summary>
    float StoreAndMixOldest(int index, float newMusic, float newEffect, float gain)
    {
        float sample = music[index] + effects[index] * gain;
        music[index] = newMusic;
        effects[index] = newEffect;
        return Math.Clamp(sample, -1, 1);  // only needed while one tune fades into another: two tunes can be too loud by themselves
    }

    /// <summary>
    /// Calculates the gain for the oldest frame. The lowest allowed gain is held until its frame comes out. Taking the mean twice makes the
    /// gain go down smoothly, and it is low enough when that frame comes.
    /// </summary>
    float NextGain()
    {
        heldGain = Math.Min(lowestGain, heldGain + (1 - heldGain) * recoveryPerFrame);
        return secondMean.With(firstMean.With(heldGain));
    }

    /// <summary>Stores the allowed gain of the newest frame, and updates <see cref="lowestGain"/>.</summary>
    void AddAllowedGain(float gain)
    {
        allowedGains[position] = gain;
        if (gain <= lowestGain)
        {
            lowestGain = gain;
            framesSinceLowest = 0;
            return;
        }
        framesSinceLowest++;
        bool wasLowestOverwritten = framesSinceLowest == AheadFrames;  // each gain is overwritten after AheadFrames frames
        if (wasLowestOverwritten) FindLowestGain();
    }

    /// <summary>Searches the lowest gain of all delayed frames.</summary>
    void FindLowestGain()
    {
        lowestGain = 1;
        // Go from the oldest gain to the newest. If two gains are equal, the newer one is used, because it stays in the ring buffer longer.
        for (int age = AheadFrames - 1; age >= 0; age--)
        {
            float gain = allowedGains[(position - age + AheadFrames) % AheadFrames];
            if (gain > lowestGain) continue;
            lowestGain = gain;
            framesSinceLowest = age;
        }
    }

    /// <summary>The mean of the last values.</summary>
    sealed class RunningMean
    {
        readonly float[] values;
        double sum;
        int position;

        public RunningMean(int length)
        {
            values = new float[length];
            values.AsSpan().Fill(1);
            sum = length;
        }

        /// <summary>Adds a value, removes the oldest one, and returns the new mean.</summary>
        public float With(float value)
        {
            sum += value - values[position];
            values[position] = value;
            position = (position + 1) % values.Length;
            return (float)(sum / values.Length);
        }
    }
}
