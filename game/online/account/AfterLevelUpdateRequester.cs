using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Tells the server the player's stock at chosen levels. One that fails is not sent again.</summary>
sealed class AfterLevelUpdateRequester : Component
{
    StatisticsConfig Config => field ??= LocalizationUtil.LoadConfigsBasedOnGameID<StatisticsConfig>("JWT/Statistics/")[0].TryToGetConfigFromAbTestRepo();

    protected override void Enabled() => MainContainer.MetaInventory.LastLevelUpdated += TryToSaveStatistics;
    protected override void Disabled() => MainContainer.MetaInventory.LastLevelUpdated -= TryToSaveStatistics;

    void TryToSaveStatistics(int level)
    {
        if (MainContainer.JwtCommunicationManager is not { } server || !JwtUtility.IsConnected || !Config.isActive || !Config.statisticsLevels.Contains(level)) return;
        Run.Note("Request Statistics");
        server.SaveStatisticsToServer(level, Statistics.CollectData(), () => Run.Note("Save Statistics"), failure => Run.Note(Masks.Over(failure.RawBody)));
    }
}

public sealed class StatisticsConfig : CachingAbTestable<StatisticsConfig>
{
    public bool isActive;
    public List<int> statisticsLevels = [];

    public override string GetKey() => "Statistics-config-key";
}
