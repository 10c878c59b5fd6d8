namespace Wemble.Passes;

/// <summary>
/// The season pass's stored values as a part of a cloud save. The game doesn't register this part now. These values are saved with the
/// garden. SAVE: don't change the fields or their order.
/// </summary>
public sealed class SeasonPassDataMarshal : IDataMarshal<SeasonPassDataMarshal>
{
    const string Normal = "Normal", Tournament = "Tournament";

    /// <summary>Used in place of the key of the season's portrait.</summary>
    const string PortraitKey = "_";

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
        IsActive = SeasonPassPref.IsActive;
        IsStepsFinished = SeasonPassPref.IsStepsFinished;
        IsEventClaimed = SeasonPassPref.IsEventClaimed;
        IsStartingTaskShown = SeasonPassPref.IsStartingTaskShown;
        IsVip = SeasonPassPref.IsVIP;
        StartTime = SeasonPassPref.StartTime;
        FinishTime = SeasonPassPref.FinishTime;
        var place = MainContainer.SeasonPassContainer.PlaceOnTrack;
        CurrentStep = place.Step;
        CurrentPoint = place.MedalsInBar;
        CollectedPoint = place.NewMedals;
        TimesReachMegaPrizeAndDidntGetReward = place.WaitingPrizes;
        (LastLevelNormalPlayed, LastLevelNormalPlayedCount) = ReadTries(Normal);
        (LastLevelTournamentPlayed, LastLevelTournamentPlayedCount) = ReadTries(Tournament);

        // CurrentStep itself is included, or the player could take its gifts again.
        VipRewards = Enumerable.Range(0, CurrentStep + 1).ToDictionary(step => step, SeasonPassPref.IsVipRewardClaimed);
        FreeRewards = Enumerable.Range(0, CurrentStep + 1).ToDictionary(step => step, SeasonPassPref.IsFreeRewardClaimed);
        ShownMedalIntro = SeasonPassPref.ShownMedalIntro;
        GetShownCoreUiTutorial = SeasonPassPref.GetShownCoreUiTutorial();
        GetShownMainTutorial = SeasonPassPref.GetShownMainTutorial();
        ProfilePicSnowSeason = SeasonPassPref.GetProfilePicSnowSeason(PortraitKey);
        FiveExtraMoveTutorialShown = SeasonPassPref.FiveExtraMoveTutorialShown;
        LastTimeGetReward = SeasonPassPref.LastTimeGetReward;
        return Task.FromResult(this);
    }

    public Task RestoreData(SeasonPassDataMarshal data)
    {
        data.Write();
        return Task.CompletedTask;
    }

    /// <summary>Replaces the player's season pass by the one from the cloud save.</summary>
    void Write()
    {
        SeasonPassPref.IsActive = IsActive;
        SeasonPassPref.IsStepsFinished = IsStepsFinished;
        SeasonPassPref.IsEventClaimed = IsEventClaimed;
        SeasonPassPref.IsStartingTaskShown = IsStartingTaskShown;
        SeasonPassPref.IsVIP = IsVip;
        SeasonPassPref.StartTime = StartTime;
        SeasonPassPref.FinishTime = FinishTime;
        MainContainer.SeasonPassContainer.PlaceOnTrack =
            new(CurrentStep, CurrentPoint, CollectedPoint, TimesReachMegaPrizeAndDidntGetReward);
        WriteTries(Normal, LastLevelNormalPlayed, LastLevelNormalPlayedCount);
        WriteTries(Tournament, LastLevelTournamentPlayed, LastLevelTournamentPlayedCount);
        foreach (var (step, isClaimed) in VipRewards) SeasonPassPref.SetVipRewardClaimed(step, isClaimed);
        foreach (var (step, isClaimed) in FreeRewards) SeasonPassPref.SetFreeRewardClaimed(step, isClaimed);

        // These four values can only be set to true. If a field is false, its value stays as it is.
        if (ShownMedalIntro) SeasonPassPref.SetShownMedalIntro();
        if (GetShownCoreUiTutorial) SeasonPassPref.SetShownCoreUiTutorial();
        if (GetShownMainTutorial) SeasonPassPref.SetShownMainTutorial();
        if (ProfilePicSnowSeason) SeasonPassPref.SetProfilePicSnowSeason(PortraitKey);  // the player owns the season's portrait

        SeasonPassPref.FiveExtraMoveTutorialShown = FiveExtraMoveTutorialShown;
        SeasonPassPref.LastTimeGetReward = LastTimeGetReward;
    }

    static (int Level, int Count) ReadTries(string mode) =>
        (LevelPlayedPref.GetLastLevelPlayed(mode), LevelPlayedPref.GetLastLevelPlayedCount(mode));

    static void WriteTries(string mode, int level, int count)
    {
        LevelPlayedPref.SetLastLevelPlayed(mode, level);
        LevelPlayedPref.SetLastLevelPlayedCount(mode, count);
    }
}
