namespace Wemble.Level;

/// <summary>Changes a level as the server asks for, before the level starts: its number of moves and its dynamic difficulty.</summary>
static class ServerSettings
{
    public static void Apply(LevelRuntimeModel level)
    {
        int? moves = Run.Current.Get<AbTestLevelMoveConfig>().TryToGetConfigFromAbTestRepo().MovesOf(level.LevelNumber);
        if (moves > 0) level.NumOfMoves = moves.Value;

        // In these names, DDA stands for the dynamic difficulty.
        var easing = ABTestRepository.LevelDDA.Get<RemoteEasing>(level.LevelNumber);
        if (easing == null) return;
        level.isDDaActive = easing.isActive;
        level.HasDDAEasyRound1 = easing.HasDDAEasy1;
        level.SpawnModelEasyRound1 = easing.SpawnModelEasy1;
        level.HasDDAEasyRound2 = easing.HasDDAEasy2;
        level.SpawnModelEasyRound2 = easing.SpawnModelEasy2;
        level.HasDDAHardLevel = easing.HasDDAHardLevel;
        level.SpawnModelHard = easing.SpawnModelHard;
    }
}
