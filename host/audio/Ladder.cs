namespace Wemble.Host;

/// <summary>
/// Chooses the recording that is played each time a sound is called. A sound can have several steps, each a little higher than the one
/// before, and several takes of each step, which are played in turn.
/// </summary>
sealed class Ladder(SoundEntry sound)
{
    const double Tolerance = 1e-9;

    double lastTime = double.NegativeInfinity;

    /// <summary>How many calls have followed each other quickly. It decides about the step.</summary>
    int quickCalls;
    int take = -1;

    /// <param name="step">The step, from 1. It is ignored if the sound rises by itself, see <see cref="SoundEntry.RiseSeconds"/>.</param>
    /// <param name="wait">How many seconds the sound has to wait for the one before.</param>
    /// <returns>Null if the call comes too soon after the last one. Then nothing is played.</returns>
    public Recording? Next(double time, int step, out double wait)
    {
        wait = Math.Max(0, lastTime + sound.Gap - time);
        if (wait > sound.MaxWaitingCalls * sound.Gap + Tolerance) return null;

        double sinceLast = time + wait - lastTime;
        lastTime = time + wait;
        quickCalls = sinceLast <= sound.RiseSeconds ? quickCalls + 1 : 0;
        take = (take + 1) % sound.Takes;
        bool risesByItself = sound.RiseSeconds != 0;
        int stepIndex = risesByItself ? UpAndDown(quickCalls, sound.Steps - 1) : Math.Clamp(step, 1, sound.Steps) - 1;
        return sound.At(stepIndex, take);
    }

    /// <summary>Goes up to the last step and down again. If that is 2, the steps are 0 1 2 1 0 1 and so on.</summary>
    static int UpAndDown(int count, int lastStep) => lastStep == 0 ? 0 : lastStep - Math.Abs(count % (2 * lastStep) - lastStep);
}
