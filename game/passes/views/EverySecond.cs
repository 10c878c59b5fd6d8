using Wemble.Host;

namespace Wemble.Passes;

/// <summary>Lets a timed event look at the clock while its scene is open.</summary>
sealed class EverySecond(Action tick) : Component
{
    double nextAt;

    protected override void Frame()
    {
        if (Clock.Real < nextAt) return;
        nextAt = Clock.Real + 1;
        tick();
    }
}
