using Wemble.Board;

namespace Wemble.Level;

/// <summary>What the map asks of the next level, and what the level brings back. In memory only, for the whole run.</summary>
public sealed class GameLevelController
{
    /// <summary>False while the level scene runs on its own: <see cref="StandAloneLevel"/> then says what is played, until the map starts a level.</summary>
    public bool IsLoadFromMeta { get; set; } = true;
    public int LoadedLevelNumber { get; set; } = 1;
    public LevelType LevelTypeData { get; set; }

    /// <summary>Set by the level just before the map opens, cleared by the map.</summary>
    public bool IsReturnFromLevel { get; set; }

    public bool HasBoosterRocket { get; set; }
    public bool HasBoosterBomb { get; set; }
    public bool HasBoosterDisco { get; set; }

    public void SetChosenBoosters(IReadOnlySet<ItemType> boosters) =>
        (HasBoosterRocket, HasBoosterBomb, HasBoosterDisco) = (boosters.Contains(ItemType.Rocket), boosters.Contains(ItemType.Bomb), boosters.Contains(ItemType.DiscoBall));

    public bool TournamentHasItemType { get; set; }
    public ItemType TournamentItemType { get; set; }

    public bool IsCollectItemModeForRocketTournamentActive { get; set; }
    public List<ItemType> GetCollectItemTypesForRocketTournament { get; set; } = [];

    /// <summary>The pass ran when the last level was built, so that level counts for it.</summary>
    public bool IsSesonPassActiveAndCanGetReward { get; set; }
    public bool IsMiniSesonPassActiveAndCanGetReward { get; set; }

    /// <summary>The description of the level that the map asked for.</summary>
    public LevelModel GetCurrentLevelModel() => Source.Current(LoadedLevelNumber);

    /// <summary>What the level scene plays.</summary>
    public LevelModel ChooseLevel()
    {
        if (IsLoadFromMeta) return GetCurrentLevelModel();
        var level = StandAloneLevel.Current.Load();
        LoadedLevelNumber = level.levelNumber;
        return level;
    }

    /// <summary>Any level's, to show what it asks for.</summary>
    public LevelModel LoadLevelModel(int number) => Source.Load(number);

    static LevelSource Source => Run.Current.Get<LevelSource>();

    public bool IsStandard() => LevelTypeData == LevelType.Standard;
    public bool IsEndLevelTournament() => LevelTypeData == LevelType.EndLevelTournament;
    public bool HasCollectItem() => IsCollectItemModeForRocketTournamentActive;
}
