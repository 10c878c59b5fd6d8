namespace Wemble.Host;

/// <summary>
/// Decides which pitch of a sound is played at each call, and which take of that pitch. The takes are played in turn. Calls that follow too
/// soon have to wait or are dropped.
/// </summary>
sealed class RecordingChooser(SoundEntry sound)
{
    const double RoundingTolerance = 1e-9;

    /// <summary>When the last recording begins. This can be in the future.</summary>
    double lastStart = double.NegativeInfinity;

    /// <summary>How many calls have followed each other quickly. It decides about the pitch.</summary>
    int quickCalls;
    int lastTake = -1;

    /// <summary>Returns the recording for a call of the sound at this time.</summary>
    /// <param name="pitch">1 is the lowest. Some sounds ignore it, see <see cref="SoundEntry.CallerChoosesPitch"/>.</param>
    /// <param name="wait">After how many seconds the recording must begin.</param>
    /// <returns>Null if it would have to wait too long. Then this call plays nothing.</returns>
    public Recording? Next(double time, int pitch, out double wait)
    {
        double earliestStart = lastStart + sound.Gap;
        wait = Math.Max(0, earliestStart - time);
        double maxWait = sound.MaxWaitingCalls * sound.Gap;
        if (wait > maxWait + RoundingTolerance) return null;

        double start = time + wait;
        double secondsSinceLast = start - lastStart;
        lastStart = start;
        lastTake = (lastTake + 1) % sound.TakesPerPitch;
        int pitchIndex = sound.CallerChoosesPitch ? Math.Clamp(pitch - 1, 0, sound.PitchCount - 1) : NextPitch(secondsSinceLast);
        return sound.RecordingAt(pitchIndex, lastTake);
    }

    /// <summary>
    /// Returns the index of the next pitch. Quick calls play 0 1 2 1 0 1 and so on, if 2 is the highest. After a pause they begin with 0
    /// again.
    /// </summary>
    int NextPitch(double secondsSinceLast)
    {
        bool isQuickCall = secondsSinceLast <= sound.RiseSeconds;
        quickCalls = isQuickCall ? quickCalls + 1 : 0;
        int highest = sound.PitchCount - 1;
        if (highest == 0) return 0;
        int stepsUpAndDown = 2 * highest;
        int step = quickCalls % stepsUpAndDown;
        return step <= highest ? step : stepsUpAndDown - step;
    }
}
