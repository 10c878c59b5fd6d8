using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Passes data between the map and the level scene: which level to play, the chosen boosters, what to collect for contests. Nothing of it
/// is saved.
/// </summary>
public sealed class GameLevelController
{
    /// <summary>
    /// Whether the map chooses the level. False when a developer starts the level scene without the map: then
    /// <see cref="StandAloneLevel"/> chooses it.
    /// </summary>
    public bool IsLoadFromMeta { get; set; } = true;

    /// <summary>The level that is played now, or that was played last.</summary>
    public int LoadedLevelNumber { get; set; } = 1;
    public LevelType LevelTypeData { get; set; }
    public bool IsStandard() => LevelTypeData == LevelType.Standard;
    public bool IsEndLevelTournament() => LevelTypeData == LevelType.EndLevelTournament;

    /// <summary>Whether the map opens after a level. The level sets it, the map clears it.</summary>
    public bool IsReturnFromLevel { get; set; }

    public bool HasBoosterRocket { get; set; }
    public bool HasBoosterBomb { get; set; }
    public bool HasBoosterDisco { get; set; }

    public void SetChosenBoosters(IReadOnlySet<ItemType> boosters)
    {
        HasBoosterRocket = boosters.Contains(ItemType.Rocket);
        HasBoosterBomb = boosters.Contains(ItemType.Bomb);
        HasBoosterDisco = boosters.Contains(ItemType.DiscoBall);
    }

    // What the level counts for the tournament that begins after the last level.
    public bool TournamentHasItemType { get; set; }
    public ItemType TournamentItemType { get; set; }

    // What the level counts for the rocket tournament. Only the first type of the list is counted.
    public bool IsCollectItemModeForRocketTournamentActive { get; set; }
    public List<ItemType> GetCollectItemTypesForRocketTournament { get; set; } = [];
    public bool HasCollectItem() => IsCollectItemModeForRocketTournamentActive;

    // Whether each pass was active when the current level was built. Only then the level gives points for it.
    public bool IsSesonPassActiveAndCanGetReward { get; set; }
    public bool IsMiniSesonPassActiveAndCanGetReward { get; set; }

    public LevelModel GetCurrentLevelModel() => Source.LoadForPlay(LoadedLevelNumber);

    /// <summary>Loads the level that the level scene is about to play.</summary>
    public LevelModel ChooseLevel()
    {
        if (IsLoadFromMeta) return GetCurrentLevelModel();
        var level = StandAloneLevel.Current.Load();
        LoadedLevelNumber = level.levelNumber;
        return level;
    }

    /// <summary>Loads any level, for example to show its targets before it is played.</summary>
    public LevelModel LoadLevelModel(int number) => Source.Load(number);

    static LevelSource Source => Run.Current.Get<LevelSource>();
}
