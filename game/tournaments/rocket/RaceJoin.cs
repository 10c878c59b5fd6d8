using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tournaments;

/// <summary>Joins a race: reads the player's league, finds a group in it, and sends the first score.</summary>
public static class RaceJoin
{
    static readonly TimeSpan reminderLeadTime = TimeSpan.FromHours(5);

    /// <summary>Reads from the server in which league the player's next race is.</summary>
    /// <returns>False if the league couldn't be read. The saved league stays.</returns>
    public static async Task<bool> LoadLeagueInfo()
    {
        int? league = await RaceServer.ReadNextLeague();
        if (league == null) return false;
        if (!IsUserJoined) Category = league.Value;  // during a race, the player stays in its league
        return true;
    }

    /// <returns>The error message for the player. Null if they have joined.</returns>
    public static async Task<string?> TryToJoinRocketTournament()
    {
        var logic = RocketTournamentLogic.Current;
        var info = logic.Config.GeneratorInfo;
        if (!await LoadLeagueInfo())
        {
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: Tournament join failed.");
            return LocalizationTerms.Fixed.RocketTournament.JoinFailed;
        }
        string? group = await RaceServer.FindGroup(info, Category);
        if (group == null)
        {
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: Tournament create failed.");
            return LocalizationTerms.Fixed.RocketTournament.CreateFailed;
        }
        string? refusal = await RaceServer.JoinGroup(group);
        if (refusal == RaceServer.NoMoreJoins) return LocalizationTerms.Fixed.RocketTournament.Closed;
        if (refusal != null) return LocalizationTerms.Fixed.RocketTournament.SignUpFailed;

        IsUserJoined = true;
        Name = group;
        MaxSize = info.MaxUser;
        ServerFinishTime = ContestTimes.FromUnixSeconds(info.EndTimeServer);
        RocketTournamentPreRequirmentPref.IsPreRequirmentPassed = true;
        var reminder = NotificationHelper.CreateEndRocketTournament(FinishTime!.Value - reminderLeadTime);
        NotificationController.NotifIdRocketTournamentEnd.Replace(reminder);

        // Before they can join, players fill a ticket with items from won levels. If they have won more items than the ticket needs, the
        // rest is their first score in the race. That score is at least 1.
        int itemsBeyondTicket = RocketTournamentPreRequirmentPref.ItemCollected - logic.TicketSize;
        var upload = Run.Current.Get<RaceUpload>();
        upload.Add(Math.Max(1, itemsBeyondTicket));
        await upload.Send();
        return null;
    }

    /// <summary>
    /// Reads the group's ranking from the server. If the player is missing there and the race is still running, joins the group again. If
    /// the server has lost the group, joins another one with the same score.
    /// </summary>
    internal static async Task<(List<RaceRecord>? Value, string? Failure)> ListWithOwnRecord(string group)
    {
        var ranking = await RaceServer.ListRecords(group);
        bool hasServerLostGroup = ranking.Failure == RaceServer.NotFound;
        if (ranking.Value == null && !hasServerLostGroup) return ranking;
        if (ranking.Value?.Exists(record => record.IsOwn) == true) return ranking;
        if (RocketTournamentLogic.Current.IsTimeUp) return ranking;

        if (hasServerLostGroup)
        {
            // The server was restored from a backup that is older than the group.
            string? otherGroup = await RaceServer.FindGroup(RocketTournamentLogic.Current.Config.GeneratorInfo, Category);
            if (otherGroup == null || !IsUserJoined) return ranking;
            Name = group = otherGroup;
        }

        // The server was restored, or the game was connected to another server when the player joined. So join on this server too.
        string? refusal = await RaceServer.JoinGroup(group);
        if (refusal != null) return ranking;
        bool isStillInRace = IsUserJoined;  // this can have changed while the server answered
        if (isStillInRace) await Run.Current.Get<RaceUpload>().SendMissingPoints();
        return await RaceServer.ListRecords(group);
    }
}
