using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Tournaments.RocketTournamentPref;

namespace Wemble.Tournaments;

/// <summary>Joins a race: reads the player's league, finds a group in it, and sends the first score.</summary>
public static class RaceJoin
{
    static readonly TimeSpan reminderLeadTime = TimeSpan.FromHours(5);

    /// <summary>Reads from the server in which league the player's next race is.</summary>
    /// <param name="errorReport">The text that reports an error. {0} stands for the error message.</param>
    /// <returns>False if the league couldn't be read. The saved league stays.</returns>
    public static async Task<bool> LoadLeagueInfo(string errorReport = "RT:Read League Failed.")
    {
        int? league = await RaceServer.ReadNextLeague(errorReport);
        if (league == null) return false;
        if (!IsUserJoined) Category = league.Value;  // during a race, the player stays in its league
        return true;
    }

    /// <returns>The error message for the player. Null if they have joined.</returns>
    public static async Task<string?> TryToJoinRocketTournament()
    {
        var logic = RocketTournamentLogic.Current;
        var info = logic.Config.GeneratorInfo;
        bool isLeagueLoaded = await LoadLeagueInfo(errorReport: "RT: Tournament join failed.{0}");
        if (!isLeagueLoaded) return LocalizationTerms.Fixed.RocketTournament.JoinFailed;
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
    /// Reads the group's ranking from the server. While the race is running, this also mends what the server has lost: if the player is
    /// missing, they join a group again, and if some of their points are missing, these are sent again.
    /// </summary>
    internal static async Task<(List<RaceRecord>? Value, string? Failure)> ListWithOwnRecord(string group)
    {
        var ranking = await RaceServer.ListRecords(group);
        bool isGroupLost = ranking.Failure == RaceServer.NotFound;
        if (ranking.Value == null && !isGroupLost) return ranking;
        var own = ranking.Value?.Find(record => record.IsOwn);
        bool hasAllPoints = own != null && own.Score >= Score;
        if (hasAllPoints || RocketTournamentLogic.Current.IsTimeUp) return ranking;

        // The server was restored from an older backup, or the game was connected to another server when the player joined.
        if (own == null)
        {
            // Other players may have filled the group meanwhile, so ask for one with a free place.
            string? newGroup = await RaceServer.FindGroup(RocketTournamentLogic.Current.Config.GeneratorInfo, Category);
            if (newGroup == null) return ranking;
            string? refusal = await RaceServer.JoinGroup(newGroup);
            if (refusal != null) return ranking;
            if (!IsUserJoined) return ranking;  // the race has ended while the server answered
            Name = group = newGroup;
        }
        await Run.Current.Get<RaceUpload>().SendMissingPoints();
        return await RaceServer.ListRecords(group);
    }
}
