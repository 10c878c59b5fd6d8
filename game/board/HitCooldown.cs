namespace Wemble.Board;

/// <summary>
/// Turns the many hits of one move into one. After a hit, the next frames' hits are refused. Ask before looking at the kind of
/// hit: a kind that the item ignores uses up the window too.
/// </summary>
public struct HitCooldown(int frames)
{
    long lastFrame = -1000;

    public bool TryStart(Clock clock)
    {
        if (lastFrame + frames >= clock.Frame) return false;
        lastFrame = clock.Frame;
        return true;
    }

    /// <summary>The hits that freed an item do not wear it as well.</summary>
    public void Restart(Clock clock) => lastFrame = clock.Frame;
}
