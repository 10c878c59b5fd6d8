namespace Wemble.Host;

/// <summary>Where a sound stands on its scale and among its takes.</summary>
sealed class Ladder(SoundEntry sound)
{
    const double Tiny = 1e-9;

    double last = double.NegativeInfinity;
    int climbed, take = -1;

    /// <param name="wait">Seconds until its turn comes.</param>
    /// <returns>Null when the call comes too soon after the last.</returns>
    public Recording? Next(double time, int rise, out double wait)
    {
        wait = Math.Max(0, last + sound.Gap - time);
        if (wait > sound.Waits * sound.Gap + Tiny) return null;
        double since = time + wait - last;
        last = time + wait;
        climbed = since <= sound.Climbs ? climbed + 1 : 0;
        take = (take + 1) % sound.Takes;
        return sound.At(sound.Climbs == 0 ? Math.Clamp(rise, 1, sound.Steps) - 1 : UpAndDown(climbed, sound.Steps - 1), take);
    }

    /// <summary>From the top back down, step by step: 0 1 2 1 0 1.</summary>
    static int UpAndDown(int climbed, int top) => top == 0 ? 0 : top - Math.Abs(climbed % (2 * top) - top);
}
