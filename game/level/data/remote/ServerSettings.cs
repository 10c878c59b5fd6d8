namespace Wemble.Level;

/// <summary>
/// Changes a level before it starts: its number of moves, if an A/B test tries another one, and its dynamic difficulty, if the server sends
/// settings for it.
/// </summary>
static class ServerSettings
{
    public static void Apply(LevelRuntimeModel level)
    {
        int? moves = AbTestLevelMoveConfig.Current.MovesOf(level.LevelNumber);
        if (moves > 0) level.NumOfMoves = moves.Value;  // outside tournaments, GetLevelMove can replace this number again

        // In these names, DDA stands for the dynamic difficulty.
        var difficulty = ABTestRepository.LevelDDA.Get<RemoteDynamicDifficulty>(level.LevelNumber);
        if (difficulty == null) return;
        level.isDDaActive = difficulty.isActive;
        level.HasDDAEasyRound1 = difficulty.HasDDAEasy1;
        level.SpawnModelEasyRound1 = difficulty.SpawnModelEasy1;
        level.HasDDAEasyRound2 = difficulty.HasDDAEasy2;
        level.SpawnModelEasyRound2 = difficulty.SpawnModelEasy2;
        level.HasDDAHardLevel = difficulty.HasDDAHardLevel;
        level.SpawnModelHard = difficulty.SpawnModelHard;
    }
}
