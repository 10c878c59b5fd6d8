using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>The server's calendar has the last word on when a race of the server's runs. It is asked once a run, and its answer is kept.</summary>
sealed class RocketTournamentLiveOpsAdapter
{
    // SAVE: the name.
    const string Key = "rocket-tournament-liveops-activation-key";

    bool isRequestSent;

    public void CollectLiveOpsDataOnce()
    {
        if (isRequestSent) return;
        isRequestSent = true;
        Run.Current.Watch(Collect(), "the race's times");
    }

    internal static async Task Collect()
    {
        var answer = await DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData("RocketTournament");
        if (answer.Entries != null) Stored.SetJson(Key, answer.Times);
    }

    /// <summary>An answer without times closes the window.</summary>
    public static void FillActivationData(RocketTournamentConfig config)
    {
        if (Stored.Json<LiveOpsActivationModel>(Key) is not { } answer) return;
        config.IsActive = answer.LiveOpsStatus == LiveOpsStatus.Active;
        config.GeneratorInfo.StartTime = answer.StartTime.ToUnixTimeSeconds();
        config.GeneratorInfo.EndTimeLocal = answer.EndJoinTime.ToUnixTimeSeconds();
        config.GeneratorInfo.EndTimeServer = answer.EndTime.ToUnixTimeSeconds();
    }
}
