using Wemble.Ui;

namespace Wemble.Online;

/// <summary>
/// Sends the player's stock to the main server, as statistics, when the player reaches certain levels. A failed request isn't repeated.
/// </summary>
sealed class AfterLevelUpdateRequester : Component
{
    StatisticsConfig Config =>
        field ??= LocalizationUtil.LoadConfigsBasedOnGameID<StatisticsConfig>("JWT/Statistics/")[0].TryToGetConfigFromAbTestRepo();

    protected override void Enabled() => MainContainer.MetaInventory.LastLevelUpdated += TryToSaveStatistics;
    protected override void Disabled() => MainContainer.MetaInventory.LastLevelUpdated -= TryToSaveStatistics;

    void TryToSaveStatistics(int level)
    {
        var server = MainContainer.JwtCommunicationManager;
        if (server == null || !JwtUtility.IsConnected) return;
        if (!Config.isActive || !Config.statisticsLevels.Contains(level)) return;
        Run.Note("Request Statistics");
        server.SaveStatisticsToServer(
            level, Statistics.CollectData(),
            onSuccess: () => Run.Note("Save Statistics"),
            onFail: failure => Run.Note(Masks.ForLog(failure.RawBody)));
    }
}

public sealed class StatisticsConfig : CachingAbTestable<StatisticsConfig>
{
    public bool isActive;
    public List<int> statisticsLevels = [];

    public override string GetKey() => "Statistics-config-key";
}
