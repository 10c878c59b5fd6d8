using Wemble.Host;

namespace Wemble.Level;

/// <summary>Something the player would lose by giving up: medals, points, a streak. It is shown once before the heart goes.</summary>
public abstract class LoseNotice
{
    /// <summary>Asked when its turn comes.</summary>
    public abstract bool IsDue(LevelManager level);
    public abstract Component Build();
}
