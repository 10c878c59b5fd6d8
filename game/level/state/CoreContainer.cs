namespace Wemble.Level;

/// <summary>
/// What the parts of a running level share, one property each; the level scene fills the slots when it opens.
/// Each folder adds its own in a file beside its types.
/// </summary>
public static partial class CoreContainer
{
    /// <summary>What the map and the level tell each other: one object for the whole run.</summary>
    public static GameLevelController GameLevelController => Run.Current.Get<GameLevelController>();

    public static LevelManager? LevelManager { get => Shared<Core>.Get<LevelManager>(); set => Shared<Core>.Put(value); }
}

/// <summary>Tells this locator from the others.</summary>
sealed class Core;
