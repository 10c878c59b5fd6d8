namespace Wemble.Level;

/// <summary>What the server changes in a level that is about to start.</summary>
static class ServerSettings
{
    public static void Apply(LevelRuntimeModel level)
    {
        if (Run.Current.Get<AbTestLevelMoveConfig>().TryToGetConfigFromAbTestRepo().MovesOf(level.LevelNumber) is int moves and > 0) level.NumOfMoves = moves;
        if (ABTestRepository.LevelDDA.Get<RemoteEasing>(level.LevelNumber) is not { } easing) return;
        level.isDDaActive = easing.isActive;
        (level.HasDDAEasyRound1, level.SpawnModelEasyRound1) = (easing.HasDDAEasy1, easing.SpawnModelEasy1);
        (level.HasDDAEasyRound2, level.SpawnModelEasyRound2) = (easing.HasDDAEasy2, easing.SpawnModelEasy2);
        (level.HasDDAHardLevel, level.SpawnModelHard) = (easing.HasDDAHardLevel, easing.SpawnModelHard);
    }
}
