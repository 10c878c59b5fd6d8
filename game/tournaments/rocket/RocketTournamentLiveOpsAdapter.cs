using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>Reads the race's start and end from the server's event calendar. It asks once per game start, and saves the answer.</summary>
sealed class RocketTournamentLiveOpsAdapter
{
    // SAVE: don't change this key.
    const string Key = "rocket-tournament-liveops-activation-key";

    bool isRequestSent;

    public void CollectLiveOpsDataOnce()
    {
        if (isRequestSent) return;
        isRequestSent = true;
        Run.Current.Watch(RequestTimes(), "the race's times");
    }

    internal static async Task RequestTimes()
    {
        var answer = await DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData("RocketTournament");
        if (answer.Entries != null) Stored.SetJson(Key, answer.ActivationModel);
    }

    /// <summary>Copies the race's times from the server's last answer to the configuration.</summary>
    public static void FillActivationData(RocketTournamentConfig config)
    {
        var answer = Stored.Json<LiveOpsActivationModel>(Key);
        if (answer == null) return;
        config.IsActive = answer.LiveOpsStatus == LiveOpsStatus.Active;
        config.GeneratorInfo.StartTime = answer.StartTime.ToUnixTimeSeconds();
        config.GeneratorInfo.EndTimeLocal = answer.EndJoinTime.ToUnixTimeSeconds();  // the end that players see
        config.GeneratorInfo.EndTimeServer = answer.EndTime.ToUnixTimeSeconds();  // the server keeps the ranking until then
    }
}
