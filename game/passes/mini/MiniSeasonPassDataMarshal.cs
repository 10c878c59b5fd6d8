using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The mini pass's part of a cloud save. SAVE: don't rename, because stored data contains these names.</summary>
public sealed class MiniSeasonPassDataMarshal : IDataMarshal<MiniSeasonPassDataMarshal>
{
    public string PersistentDataModelJson = "";
    public bool WelcomeTutorialDone, GoldenTicketTutorialDone, InitialRewardsTutorialDone, IsMetaTutorialDone, IsCoreTutorialShown;
    public bool InitialGoldenRewardsTutorialDone, ProgressBarTutorialDone;
    public List<RewardItem> NotClaimedRewards = [];

    public string GetKey() => nameof(MiniSeasonPassDataMarshal);

    public Task<MiniSeasonPassDataMarshal> BackupData()
    {
        PersistentDataModelJson = Run.Current.Get<Prefs>().Text(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey);
        WelcomeTutorialDone = MiniSeasonPassPref.WelcomeTutorialDone;
        GoldenTicketTutorialDone = MiniSeasonPassPref.GoldenTicketTutorialDone;
        InitialRewardsTutorialDone = MiniSeasonPassPref.InitialRewardsTutorialDone;
        IsMetaTutorialDone = MiniSeasonPassPref.IsMetaTutorialDone;
        IsCoreTutorialShown = MiniSeasonPassPref.IsCoreTutorialShown;
        InitialGoldenRewardsTutorialDone = MiniSeasonPassPref.InitialGoldenRewardsTutorialDone;
        ProgressBarTutorialDone = MiniSeasonPassPref.ProgressBarTutorialDone;
        NotClaimedRewards = MiniSeasonPassPref.NotClaimedRewards;
        return Task.FromResult(this);
    }

    public Task RestoreData(MiniSeasonPassDataMarshal data)
    {
        MiniSeasonPassPref.WelcomeTutorialDone = data.WelcomeTutorialDone;
        MiniSeasonPassPref.GoldenTicketTutorialDone = data.GoldenTicketTutorialDone;
        MiniSeasonPassPref.InitialRewardsTutorialDone = data.InitialRewardsTutorialDone;
        MiniSeasonPassPref.IsMetaTutorialDone = data.IsMetaTutorialDone;
        MiniSeasonPassPref.IsCoreTutorialShown = data.IsCoreTutorialShown;
        MiniSeasonPassPref.InitialGoldenRewardsTutorialDone = data.InitialGoldenRewardsTutorialDone;
        MiniSeasonPassPref.ProgressBarTutorialDone = data.ProgressBarTutorialDone;
        MiniSeasonPassPref.NotClaimedRewards = data.NotClaimedRewards;
        Run.Current.Get<Prefs>().Set(TotalMiniSeasonPassPersistentDataModel.PersistentDataKey, data.PersistentDataModelJson);
        MainContainer.MiniSeasonPassContainer.LoadPersistentData();
        return Task.CompletedTask;
    }
}
