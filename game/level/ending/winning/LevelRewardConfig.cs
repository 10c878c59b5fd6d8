namespace Wemble.Level;

/// <summary>Coins of a win by the level's look, before those for the moves left: content/data/LevelRewardConfig.json.</summary>
public sealed class LevelRewardConfig
{
    public required int NormalLevelCoin { get; set; }
    public required int HardLevelCoin { get; set; }
    public required int SupperHardLevelCoin { get; set; }

    public static LevelRewardConfig Current => Run.Current.Get<Assets>().Load<LevelRewardConfig>("data/LevelRewardConfig")!;

    public int GetCoinByLevelDifficulty(DifficultyUi difficulty) => difficulty switch
    {
        DifficultyUi.Super => SupperHardLevelCoin,
        DifficultyUi.Difficult => HardLevelCoin,
        _ => NormalLevelCoin,
    };
}
