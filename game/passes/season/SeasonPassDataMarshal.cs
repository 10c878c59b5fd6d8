namespace Wemble.Passes;

/// <summary>The season as a part of a backup. No backup holds it yet: a season stays on its device. SAVE: the fields and their order.</summary>
public sealed class SeasonPassDataMarshal : IDataMarshal<SeasonPassDataMarshal>
{
    const string Normal = "Normal", Tournament = "Tournament", PortraitKey = "_";

    public bool IsActive, IsStepsFinished, IsEventClaimed, IsStartingTaskShown, IsVip;
    public DateTimeOffset? StartTime, FinishTime;
    public int CurrentStep, CurrentPoint, CollectedPoint, TimesReachMegaPrizeAndDidntGetReward;
    public int LastLevelNormalPlayed, LastLevelTournamentPlayed, LastLevelNormalPlayedCount, LastLevelTournamentPlayedCount;
    public bool ShownMedalIntro;
    public Dictionary<int, bool> VipRewards = [], FreeRewards = [];
    public bool GetShownCoreUiTutorial, GetShownMainTutorial, ProfilePicSnowSeason, FiveExtraMoveTutorialShown;
    public DateTime LastTimeGetReward;

    public string GetKey() => nameof(SeasonPassDataMarshal);

    public Task<SeasonPassDataMarshal> BackupData()
    {
        (IsActive, IsStepsFinished, IsEventClaimed) = (SeasonPassPref.IsActive, SeasonPassPref.IsStepsFinished, SeasonPassPref.IsEventClaimed);
        (IsStartingTaskShown, IsVip, StartTime, FinishTime) = (SeasonPassPref.IsStartingTaskShown, SeasonPassPref.IsVIP, SeasonPassPref.StartTime, SeasonPassPref.FinishTime);
        (CurrentStep, CurrentPoint, CollectedPoint, TimesReachMegaPrizeAndDidntGetReward) = MainContainer.SeasonPassContainer.Place;
        (LastLevelNormalPlayed, LastLevelNormalPlayedCount) = Tries(Normal);
        (LastLevelTournamentPlayed, LastLevelTournamentPlayedCount) = Tries(Tournament);
        // The step on which the player stands counts too, or its gifts would be paid again.
        VipRewards = Enumerable.Range(0, CurrentStep + 1).ToDictionary(step => step, SeasonPassPref.IsVipRewardClaimed);
        FreeRewards = Enumerable.Range(0, CurrentStep + 1).ToDictionary(step => step, SeasonPassPref.IsFreeRewardClaimed);
        (ShownMedalIntro, GetShownCoreUiTutorial, GetShownMainTutorial) = (SeasonPassPref.ShownMedalIntro, SeasonPassPref.GetShownCoreUiTutorial(), SeasonPassPref.GetShownMainTutorial());
        (ProfilePicSnowSeason, FiveExtraMoveTutorialShown) = (SeasonPassPref.GetProfilePicSnowSeason(PortraitKey), SeasonPassPref.FiveExtraMoveTutorialShown);
        LastTimeGetReward = SeasonPassPref.LastTimeGetReward;
        return Task.FromResult(this);
    }

    public Task RestoreData(SeasonPassDataMarshal data)
    {
        data.Write();
        return Task.CompletedTask;
    }

    void Write()
    {
        (SeasonPassPref.IsActive, SeasonPassPref.IsStepsFinished, SeasonPassPref.IsEventClaimed) = (IsActive, IsStepsFinished, IsEventClaimed);
        (SeasonPassPref.IsStartingTaskShown, SeasonPassPref.IsVIP, SeasonPassPref.StartTime, SeasonPassPref.FinishTime) = (IsStartingTaskShown, IsVip, StartTime, FinishTime);
        MainContainer.SeasonPassContainer.Place = new(CurrentStep, CurrentPoint, CollectedPoint, TimesReachMegaPrizeAndDidntGetReward);
        WriteTries(Normal, LastLevelNormalPlayed, LastLevelNormalPlayedCount);
        WriteTries(Tournament, LastLevelTournamentPlayed, LastLevelTournamentPlayedCount);
        foreach (var (step, isClaimed) in VipRewards) SeasonPassPref.SetVipRewardClaimed(step, isClaimed);
        foreach (var (step, isClaimed) in FreeRewards) SeasonPassPref.SetFreeRewardClaimed(step, isClaimed);
        if (ShownMedalIntro) SeasonPassPref.SetShownMedalIntro();
        if (GetShownCoreUiTutorial) SeasonPassPref.SetShownCoreUiTutorial();
        if (GetShownMainTutorial) SeasonPassPref.SetShownMainTutorial();
        if (ProfilePicSnowSeason) SeasonPassPref.SetProfilePicSnowSeason(PortraitKey);
        (SeasonPassPref.FiveExtraMoveTutorialShown, SeasonPassPref.LastTimeGetReward) = (FiveExtraMoveTutorialShown, LastTimeGetReward);
    }

    static (int Level, int Count) Tries(string mode) => (LevelPlayedPref.GetLastLevelPlayed(mode), LevelPlayedPref.GetLastLevelPlayedCount(mode));

    static void WriteTries(string mode, int level, int count)
    {
        LevelPlayedPref.SetLastLevelPlayed(mode, level);
        LevelPlayedPref.SetLastLevelPlayedCount(mode, count);
    }
}
