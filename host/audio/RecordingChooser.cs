namespace Wemble.Host;

/// <summary>
/// Chooses the recording that is played each time a sound is called. A sound can have several pitches, each a little higher than the one
/// before, and several takes of each pitch, which are played in turn.
/// </summary>
sealed class RecordingChooser(SoundEntry sound)
{
    const double RoundingTolerance = 1e-9;

    /// <summary>When the last recording begins. It may still be waiting, so this can lie in the future.</summary>
    double lastStart = double.NegativeInfinity;

    /// <summary>How many calls have followed each other quickly. It decides about the pitch.</summary>
    int quickCalls;
    int take = -1;

    /// <summary>Returns the recording for a call of the sound at this time.</summary>
    /// <param name="pitch">
    /// 1 is the lowest. It is ignored if the sound rises by itself, see <see cref="SoundEntry.RiseSeconds"/>.
    /// </param>
    /// <param name="wait">How many seconds the sound has to wait for the one before.</param>
    /// <returns>Null if the wait would be too long. Then nothing is played for this call.</returns>
    public Recording? Next(double time, int pitch, out double wait)
    {
        // Each recording begins at least sound.Gap seconds after the last one, which may still be waiting itself.
        wait = Math.Max(0, lastStart + sound.Gap - time);
        double maxWait = sound.MaxWaitingCalls * sound.Gap;
        if (wait > maxWait + RoundingTolerance) return null;

        double start = time + wait;
        double sinceLast = start - lastStart;
        lastStart = start;
        take = (take + 1) % sound.TakesPerPitch;
        return sound.At(ChoosePitch(pitch, sinceLast), take);
    }

    /// <summary>
    /// Returns the index of the pitch. Some sounds rise by themselves: each call that follows quickly plays the next higher one. After the
    /// highest one they go down again. After a pause they begin with the lowest.
    /// </summary>
    int ChoosePitch(int pitch, double secondsSinceLast)
    {
        int highest = sound.PitchCount - 1;
        bool risesByItself = sound.RiseSeconds != 0;
        if (!risesByItself) return Math.Clamp(pitch - 1, 0, highest);
        bool isQuickCall = secondsSinceLast <= sound.RiseSeconds;
        quickCalls = isQuickCall ? quickCalls + 1 : 0;
        return UpAndDown(quickCalls, highest);
    }

    /// <summary>Goes up to the highest pitch and down again. If that is 2, the pitches are 0 1 2 1 0 1 and so on.</summary>
    static int UpAndDown(int count, int highest) => highest == 0 ? 0 : highest - Math.Abs(count % (2 * highest) - highest);
}
