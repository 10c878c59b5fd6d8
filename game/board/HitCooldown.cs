namespace Wemble.Board;

/// <summary>
/// Makes an obstacle ignore further hits for some frames after a hit. One move often hits an obstacle several times at once, but should
/// count only once. Call <see cref="TryStart"/> before looking at the type of the hit, because hits that the obstacle doesn't react to
/// start the cooldown too. Hits that always count can skip the call.
/// </summary>
public struct HitCooldown(int frames)
{
    long startFrame = -1000;

    /// <summary>Starts the cooldown for a hit.</summary>
    /// <returns>False if an earlier cooldown is still running. The hit must then be ignored.</returns>
    public bool TryStart(Clock clock)
    {
        if (startFrame + frames >= clock.Frame) return false;
        startFrame = clock.Frame;
        return true;
    }

    /// <summary>Starts the cooldown when a cover breaks, so that the same move doesn't also hit the item below.</summary>
    public void StartForBrokenCover(Clock clock) => startFrame = clock.Frame;
}
