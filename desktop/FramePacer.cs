using SDL;

namespace Wemble.Desktop;

/// <summary>
/// Keeps the game at sixty frames a second, also on faster and slower screens, because some rules of the game count frames.
/// </summary>
sealed class FramePacer
{
    const double FrameSeconds = 1 / 60.0;

    // How many frames are played at once, at most. If more were missed, the game runs more slowly, because playing all of them would cause
    // a new delay.
    const int MaxFramesAtOnce = 6;

    ulong nextFrameAt = SDL3.SDL_GetTicksNS(), lastCallAt = SDL3.SDL_GetTicksNS();

    /// <summary>The time for which no frame was played yet.</summary>
    double unplayedSeconds;

    /// <summary>Waits until the next frame is due.</summary>
    /// <returns>How many frames must be played now. It is 1, unless the last one took too long.</returns>
    public int WaitForFrame()
    {
        ulong now = SDL3.SDL_GetTicksNS();
        if (now < nextFrameAt) SDL3.SDL_DelayPrecise(nextFrameAt - now);
        now = SDL3.SDL_GetTicksNS();
        ScheduleNextFrame(now);

        unplayedSeconds += (now - lastCallAt) / 1e9;
        lastCallAt = now;
        return TakeWholeFrames();
    }

    /// <summary>
    /// Sets when the next frame is due. If this one was late, the next ones come sooner. But after a long delay, the game doesn't make up
    /// for all missed frames in this way.
    /// </summary>
    void ScheduleNextFrame(ulong now)
    {
        const ulong frameNanoseconds = (ulong)(FrameSeconds * 1e9);
        ulong regularTime = nextFrameAt + frameNanoseconds;
        ulong earliestTime = now - frameNanoseconds;
        nextFrameAt = Math.Max(regularTime, earliestTime);
    }

    /// <summary>
    /// Converts the unplayed time to whole frames. The screen's frames come a little early or late, so movements would look uneven if the
    /// game played the exact time.
    /// </summary>
    /// <returns>At least 1, because this method is called when the next frame is due.</returns>
    int TakeWholeFrames()
    {
        int frames = Math.Max(1, (int)Math.Round(unplayedSeconds / FrameSeconds));
        if (frames > MaxFramesAtOnce)
        {
            unplayedSeconds = 0;  // the other frames are never played
            return MaxFramesAtOnce;
        }
        unplayedSeconds -= frames * FrameSeconds;
        return frames;
    }

    /// <summary>Called while the game is paused: this time must not be played later.</summary>
    public void SkipPause()
    {
        nextFrameAt = lastCallAt = SDL3.SDL_GetTicksNS();
        unplayedSeconds = 0;
    }
}
