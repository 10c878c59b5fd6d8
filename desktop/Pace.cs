using SDL;

namespace Wemble.Desktop;

/// <summary>Sixty frames a second at most: some rules of the game count frames.</summary>
sealed class Pace
{
    const double Frame = 1 / 60.0;
    const int MostAtOnce = 6;  // a slower machine plays slower, instead of working ever longer on what it missed

    ulong due = SDL3.SDL_GetTicksNS(), last = SDL3.SDL_GetTicksNS();
    double unplayed;

    /// <summary>Waits until the next frame is due and tells how many have passed since the last one: 1 on a screen that keeps up.</summary>
    public int Next()
    {
        ulong now = SDL3.SDL_GetTicksNS();
        if (now < due) SDL3.SDL_DelayPrecise(due - now);
        now = SDL3.SDL_GetTicksNS();
        due = Math.Max(due + (ulong)(Frame * 1e9), now - (ulong)(Frame * 1e9));
        unplayed += (now - last) / 1e9;
        last = now;
        return TakeWhole();
    }

    /// <summary>A screen's frames come a little early or late; motion looks smooth only in even steps.</summary>
    int TakeWhole()
    {
        int frames = Math.Max(1, (int)Math.Round(unplayed / Frame));
        unplayed = frames > MostAtOnce ? 0 : unplayed - frames * Frame;
        return Math.Min(frames, MostAtOnce);
    }

    /// <summary>The time while nothing was played doesn't count.</summary>
    public void Skip()
    {
        due = last = SDL3.SDL_GetTicksNS();
        unplayed = 0;
    }
}
