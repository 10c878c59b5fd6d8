namespace Wemble.Level;

/// <summary>
/// Gives access to the objects of the level scene that is open. The scene puts them here when it opens. Other folders add their own
/// properties in a file beside their classes.
/// </summary>
public static partial class CoreContainer
{
    /// <summary>Exists during the whole run, so that the map and the level can pass data to each other.</summary>
    public static GameLevelController GameLevelController => Run.Current.Get<GameLevelController>();

    public static LevelManager? LevelManager { get => Shared<Core>.Get<LevelManager>(); set => Shared<Core>.Put(value); }
}

/// <summary>Keeps the objects of this container apart from those of <see cref="MainContainer"/> and the map's container.</summary>
sealed class Core;
