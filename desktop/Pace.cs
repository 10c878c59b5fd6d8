using SDL;

namespace Wemble.Desktop;

/// <summary>Sixty frames a second at most: some rules of the game count frames.</summary>
sealed class Pace
{
    const double Frame = 1 / 60.0;

    ulong due = SDL3.SDL_GetTicksNS(), last = SDL3.SDL_GetTicksNS();
    double unplayed;

    /// <summary>Waits until the next frame is due and tells how long it lasts.</summary>
    public double Next()
    {
        ulong now = SDL3.SDL_GetTicksNS();
        if (now < due) SDL3.SDL_DelayPrecise(due - now);
        now = SDL3.SDL_GetTicksNS();
        due = Math.Max(due + (ulong)(Frame * 1e9), now - (ulong)(Frame * 1e9));
        unplayed += (now - last) / 1e9;
        last = now;
        return TakeSteady();
    }

    /// <summary>A screen's frames come a little early or late; motion looks smooth only in even steps.</summary>
    double TakeSteady()
    {
        double frames = Math.Max(1, Math.Round(unplayed / Frame));
        double step = Math.Abs(unplayed - frames * Frame) < Frame / 2 ? frames * Frame : unplayed;
        unplayed -= step;
        return Math.Min(step, .1);  // after a long pause the game goes on where it was
    }

    /// <summary>The time while nothing was played doesn't count.</summary>
    public void Skip()
    {
        due = last = SDL3.SDL_GetTicksNS();
        unplayed = 0;
    }
}
