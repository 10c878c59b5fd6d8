namespace Wemble.Host;

/// <summary>
/// Adds the effects to the music. Where both together would be too loud for the device, it turns the effects down, but not the music. To do
/// that gradually, it has to know a little ahead what comes, so everything is delayed by <see cref="AheadFrames"/>. A frame is a left and a
/// right sample. A gain is what the effects are multiplied by, from 0 to 1.
/// </summary>
sealed class Limiter
{
    /// <summary>How far the limiter looks ahead. With less, low notes would buzz, with more the player would hear the delay.</summary>
    public const int AheadFrames = Mixer.Rate / 200;

    const float MaxLevel = .94f;
    const double RecoverySeconds = .12;

    static readonly float recoveryPerFrame = 1 - (float)Math.Exp(-1 / (RecoverySeconds * Mixer.Rate));

    // Ring buffers with the frames that are delayed, and the highest gain that each of them allows.
    readonly float[] music = new float[AheadFrames * 2], effects = new float[AheadFrames * 2], allowedGains = new float[AheadFrames];
    int position;

    float lowestAllowedGain = 1;
    int framesSinceLowest;

    /// <summary>Falls to the lowest allowed gain at once, and rises again slowly.</summary>
    float heldGain = 1;
    readonly RunningMean firstMean = new(AheadFrames / 2), secondMean = new(AheadFrames / 2);

    public Limiter() => allowedGains.AsSpan().Fill(1);

    /// <summary>The lowest gain that the effects had in the last call. 1 means that they weren't turned down.</summary>
    public float LowestEffectsGain { get; private set; } = 1;

    /// <summary>
    /// Adds the effects to the music, and turns the effects down where both together would be too loud. The sum comes out some milliseconds
    /// later, so that the effects can become quieter gradually before a frame that is too loud.
    /// </summary>
    /// <param name="output">Contains the newest music, and is filled with the delayed sum of music and effects.</param>
    public void AddEffects(Span<float> output, ReadOnlySpan<float> newEffects)
    {
        LowestEffectsGain = 1;
        for (int left = 0; left < output.Length; left += 2)
        {
            int right = left + 1;
            float allowedLeft = AllowedGain(output[left], newEffects[left]);
            float allowedRight = AllowedGain(output[right], newEffects[right]);
            StoreAllowedGainOfNewestFrame(Math.Min(allowedLeft, allowedRight));

            // The oldest frame comes out now, and the newest one takes its place. The gain already falls if a later frame is too loud.
            float gainOfOldest = NextGain();
            int place = 2 * position;
            output[left] = StoreAndMixOldest(place, output[left], newEffects[left], gainOfOldest);
            output[right] = StoreAndMixOldest(place + 1, output[right], newEffects[right], gainOfOldest);
            position = (position + 1) % AheadFrames;
            LowestEffectsGain = Math.Min(LowestEffectsGain, gainOfOldest);
        }
    }

    /// <summary>How loud an effect may be beside this music, from 0 to 1.</summary>
    static float AllowedGain(float music, float effect) =>
        Math.Clamp((MaxLevel - Math.Abs(music)) / Math.Max(Math.Abs(effect), 1e-6f), 0, 1);

    /// <summary>Stores the gain, and updates the lowest allowed gain of the last <see cref="AheadFrames"/> frames.</summary>
    void StoreAllowedGainOfNewestFrame(float gain)
    {
        allowedGains[position] = gain;
        if (gain <= lowestAllowedGain)
        {
            lowestAllowedGain = gain;
            framesSinceLowest = 0;
            return;
        }
        framesSinceLowest++;
        bool wasLowestOverwritten = framesSinceLowest == AheadFrames;  // each gain is overwritten after AheadFrames frames
        if (wasLowestOverwritten) FindLowestAllowedGain();
    }

    void FindLowestAllowedGain()
    {
        lowestAllowedGain = 1;
        // Go from the oldest gain to the newest. If two gains are equal, the newer one is used, because it stays in the ring buffer longer.
        for (int age = AheadFrames - 1; age >= 0; age--)
        {
            float gain = allowedGains[(position - age + AheadFrames) % AheadFrames];
            if (gain > lowestAllowedGain) continue;
            lowestAllowedGain = gain;
            framesSinceLowest = age;
        }
    }

    /// <summary>
    /// Calculates the gain for the oldest frame. The lowest allowed gain is held until its frame comes out. Taking the mean twice makes the
    /// gain go down smoothly, and it is low enough when that frame comes.
    /// </summary>
    float NextGain()
    {
        heldGain = Math.Min(lowestAllowedGain, heldGain + (1 - heldGain) * recoveryPerFrame);
        return secondMean.Add(firstMean.Add(heldGain));
    }

    /// <summary>Puts a new sample into each buffer. Returns the sum of the oldest music and effect, which were in their place.</summary>
    float StoreAndMixOldest(int index, float newMusic, float newEffect, float gain)
    {
        float sample = music[index] + effects[index] * gain;
        music[index] = newMusic;
        effects[index] = newEffect;
        return Math.Clamp(sample, -1, 1);  // only needed while one tune fades into another: two tunes can be too loud by themselves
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
        public float Add(float value)
        {
            sum += value - values[position];
            values[position] = value;
            position = (position + 1) % values.Length;
            return (float)(sum / values.Length);
        }
    }
}
