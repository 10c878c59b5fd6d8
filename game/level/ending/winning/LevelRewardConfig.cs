namespace Wemble.Level;

/// <summary>
/// The coins that the player gets for a win. It depends on the difficulty that the player sees. Unused moves give more coins. Read from
/// content/data/LevelRewardConfig.json.
/// </summary>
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
