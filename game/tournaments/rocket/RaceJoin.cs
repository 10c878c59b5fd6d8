using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tournaments;

/// <summary>From the full ticket into a group: the league, a group of it with a free seat, the first score.</summary>
public static class RaceJoin
{
    static readonly TimeSpan reminderAhead = TimeSpan.FromHours(5);

    /// <returns>False where the league could not be read: the stored one stays.</returns>
    public static async Task<bool> LoadLeagueInfo()
    {
        if (await RaceServer.ReadNextLeague() is not { } league) return false;
        if (!IsUserJoined) Category = league;
        return true;
    }

    /// <returns>What to tell the player; null: they have joined.</returns>
    public static async Task<string?> TryToJoinRocketTournament()
    {
        var logic = RocketTournamentLogic.Current;
        var info = logic.Config.GeneratorInfo;
        if (!await LoadLeagueInfo()) return Failed("RT: Tournament join failed.", LocalizationTerms.Fixed.RocketTournament.JoinFailed);
        if (await RaceServer.Create(info, Category) is not { } group) return Failed("RT: Tournament create failed.", LocalizationTerms.Fixed.RocketTournament.CreateFailed);
        if (await RaceServer.Join(group) is { } refusal)
            return refusal == RaceServer.NoMoreJoins ? LocalizationTerms.Fixed.RocketTournament.Closed : LocalizationTerms.Fixed.RocketTournament.SignUpFailed;

        (IsUserJoined, Name, MaxSize, ServerFinishTime) = (true, group, info.MaxUser, ContestTimes.Moment(info.EndTimeServer));
        RocketTournamentPreRequirmentPref.IsPreRequirmentPassed = true;
        NotificationController.NotifIdRocketTournamentEnd.Replace(NotificationHelper.CreateEndRocketTournament(FinishTime!.Value - reminderAhead));
        var upload = Run.Current.Get<RaceUpload>();
        upload.Add(Math.Max(1, RocketTournamentPreRequirmentPref.ItemCollected - logic.Ticket));
        await upload.Send();
        return null;
    }

    /// <summary>A group that does not know the player (who joined at another server) seats them first, while the race runs.</summary>
    internal static async Task<(List<RaceRecord>? Value, string? Failure)> ListWithOwnRecord(string group)
    {
        var listed = await RaceServer.List(group);
        if (listed.Value?.Exists(record => record.IsOwn) != false || RocketTournamentLogic.Current.IsTimeUp || await RaceServer.Join(group) != null) return listed;
        if (IsUserJoined) await Run.Current.Get<RaceUpload>().Send(asksAnyway: true);
        return await RaceServer.List(group);
    }

    static string Failed(string report, string complaint)
    {
        GameAnalytics.NewErrorEvent(ErrorSeverity.Info, report);
        return complaint;
    }
}
