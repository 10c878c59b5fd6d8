using Wemble.Foundation;
using Wemble.LiveOps;
using Wemble.LiveOps.Providers;

namespace Wemble.Tournaments;

/// <summary>The server's calendar has the last word on when a race of the server's runs. It is asked once a run, and its answer is kept.</summary>
sealed class RocketTournamentLiveOpsAdapter
{
    // SAVE: the name.
    const string Key = "rocket-tournament-liveops-activation-key";

    bool isRequestSent;

    sealed class Activation : LiveOpsActivationModel
    {
        public override string GetKey() => "RocketTournament";
    }

    public void CollectLiveOpsDataOnce()
    {
        if (isRequestSent) return;
        isRequestSent = true;
        var model = new Activation();
        model.ModelChanged += () => Stored.SetJson(Key, model);
        DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData(new(new JwtLiveOpsActivationModelProvider(new(), model)));
    }

    /// <summary>An answer without times closes the window.</summary>
    public static void FillActivationData(RocketTournamentConfig config)
    {
        if (Stored.Json<Activation>(Key) is not { } answer) return;
        config.IsActive = answer.LiveOpsStatus == LiveOpsStatus.Active;
        config.GeneratorInfo.StartTime = answer.StartTime.ToUnixTimeSeconds();
        config.GeneratorInfo.EndTimeLocal = answer.EndJoinTime.ToUnixTimeSeconds();
        config.GeneratorInfo.EndTimeServer = answer.EndTime.ToUnixTimeSeconds();
    }
}
