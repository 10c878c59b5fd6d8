namespace Wemble.Host;

/// <summary>Where a sound stands on its scale and among its takes.</summary>
sealed class Ladder(SoundEntry sound)
{
    double last = double.NegativeInfinity;
    int step = -1, take = -1;

    /// <returns>Null when the call comes too soon after the last.</returns>
    public Recording? Next(double time, int rise)
    {
        double since = time - last;
        if (since >= 0 && since < sound.Gap) return null;
        last = time;
        step = sound.Climbs == 0 ? Math.Clamp(rise, 1, sound.Steps) - 1
            : since <= sound.Climbs ? (step + 1) % sound.Steps : 0;
        take = (take + 1) % sound.Takes;
        return sound.At(step, take);
    }
}
