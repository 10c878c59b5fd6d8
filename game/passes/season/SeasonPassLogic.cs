using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// Begins and ends the player's seasons. <see cref="CheckSeasonPassState"/> does this each time the player enters the map. A golden ticket,
/// which the player pays for, opens the season's golden track with more gifts. Names in the code call both "VIP".
/// </summary>
public static class SeasonPassLogic
{
    // SAVE: don't change this key.
    const string WrongClaimsDeletedKey = "Is_2.5.0_Bug_Fixed";

    /// <summary>The id of a season that began with the claims of the season before, because an old version hadn't deleted them.</summary>
    const string SeasonWithWrongClaims = "Vadizov Izodiz";
    const int DaysBetweenMoveCards = 2;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static SeasonPassConfig Config => Pass.SeasonPassConfig;

    /// <summary>When the player's current season began. <see cref="PassTickets"/> tells seasons apart by this time.</summary>
    static DateTimeOffset SeasonStart => Pass.Period.StartTime ?? default;

    /// <summary>
    /// Ends the player's season if its time is up. Then continues the season that is open, or starts a new one.
    /// </summary>
    /// <returns>True if the player should be told that the season is over. A new season can then start with the next check.</returns>
    public static bool CheckSeasonPassState()
    {
        var now = Run.Current.Clock.Now;
        DeleteWrongClaimsOnce();
        RememberTicket();  // otherwise a paid ticket could be lost with its season
        bool shouldTellPlayer = EndSeasonIfOver(now);
        if (shouldTellPlayer) return true;

        Pass.UpdateConfig();  // each season has its own portraits and guests for the garden
        RepairInactiveSeasonOfOldVersion();
        if (SeasonPassPref.IsActive && SeasonPassPref.FinishTime != null) ContinueSeason(now);
        else if (CanStart(now)) StartSeason(now);
        return false;
    }

    static void DeleteWrongClaimsOnce()
    {
        if (PlayerPrefHelper.GetBool(WrongClaimsDeletedKey)) return;
        if (Config.SeasonPassId == SeasonWithWrongClaims) SeasonGifts.DeleteWrongClaims(step => step <= SeasonPassPref.CurrentStep);
        PlayerPrefHelper.SetBool(WrongClaimsDeletedKey, true);
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>
    /// Ends the season if its time is up. If a wrong clock had replaced an earlier season with this one, the earlier season now goes on.
    /// </summary>
    /// <returns>Whether the player should be told that the season is over.</returns>
    static bool EndSeasonIfOver(DateTimeOffset now)
    {
        bool isTimeUp = SeasonPassPref.FinishTime < now;
        bool hadSeenEndedSeason = isTimeUp && EndSeason();
        bool isEarlierSeasonReopened = ReopenSeasonEndedByWrongClock();
        return hadSeenEndedSeason && !isEarlierSeasonReopened;
    }

    /// <summary>Ends the season. The player gets the portraits and garden guests that they have earned and not taken yet.</summary>
    /// <returns>Whether the player had seen the season.</returns>
    static bool EndSeason()
    {
        bool wasSeen = SeasonPassPref.IsStartingTaskShown;
        if (wasSeen && !SeasonPassPref.IsEventClaimed)
        {
            SeasonGifts.ClaimRemainedRewards();
            ReportFinishOnce();
            SeasonPassPref.IsEventClaimed = true;
            UseUpTicket();
        }
        Pass.Period.End();
        ResetAfterSeason();
        return wasSeen;
    }

    /// <summary>The next season needs a new ticket. This one is remembered, in case a wrong clock has ended the season.</summary>
    static void UseUpTicket()
    {
        RememberTicket();
        Pass.Tickets.MarkAsUsed(SeasonStart);
    }

    static void ReportFinishOnce()
    {
        if (SeasonPassPref.IsStepsFinished) return;
        SeasonPassPref.IsStepsFinished = true;
        SeasonPassAnalytics.SeasonPassFinished();
    }

    /// <summary>Updates the pass after the season's stored values were removed.</summary>
    static void ResetAfterSeason()
    {
        Pass.IsCurrentlyActivated = false;
        Pass.PointClaimedFromLevel = 0;
        SeasonHearts.UpdateForSeason();
        Pass.UpdateConfig();
    }

    /// <summary>If a wrong clock has ended a season too early, that season goes on now, in place of the current one.</summary>
    /// <returns>True if another season than before is open now.</returns>
    static bool ReopenSeasonEndedByWrongClock()
    {
        bool isOtherSeason = Pass.Period.TryReopen();
        if (Pass.Period.EndTime is { } end) SeasonPassPref.FinishTime = end;  // TryReopen can also change the end of the current season
        if (!isOtherSeason) return false;
        SeasonPassPref.IsEventClaimed = false;  // otherwise the player would get no gifts when that season ends
        SeasonHearts.UpdateForSeason();
        return true;
    }

    /// <summary>An old version set joined seasons to inactive by mistake. This sets them back to active.</summary>
    static void RepairInactiveSeasonOfOldVersion()
    {
        if (!SeasonPassPref.IsActive && HasJoined()) SeasonPassPref.IsActive = true;
    }

    /// <summary>Whether the player has joined the current season.</summary>
    static bool HasJoined()
    {
        if (SeasonPassPref.FinishTime == null) return false;
        if (SeasonPassPref.StartTime is not { } start) return false;
        return Config.IsOpenAt(start);
    }

    static bool CanStart(DateTimeOffset now)
    {
        if (!Config.IsActive) return false;
        if (MainContainer.MetaInventory.LastLevel < Config.ActivisionLevel) return false;
        if (!Run.Current.Get<TaskStates>().HasReached(Config.ActivationDay, Config.ActivationTask)) return false;
        return Config.IsOpenAt(now);
    }

    public static void StartSeason(DateTimeOffset now)
    {
        SeasonPassPref.IsEventClaimed = false;
        SeasonPassPref.IsActive = true;
        var finish = SameHourAfter(now, Config.DurationInDays);
        SeasonPassPref.StartTime = now;
        SeasonPassPref.FinishTime = finish;
        Pass.Period.Begin(now, finish);
        SeasonKeepsakes.OfCurrentSeason = SeasonKeepsakes.ChooseFor(Config);
        Pass.UpdateConfig();  // puts the portraits and garden guests just chosen into the season
        OpenTrackIfTicketIsPaid();  // a ticket that was paid after the end of a season is for the next one
        SeasonHearts.UpdateForSeason();
    }

    /// <summary>The season ends at the same hour of the day, even if summer time begins or ends in between.</summary>
    static DateTimeOffset SameHourAfter(DateTimeOffset now, int days) => LocalTime.At(now.DateTime.AddDays(days));

    static void ContinueSeason(DateTimeOffset now)
    {
        OpenTrackIfTicketIsPaid();
        SeasonHearts.UpdateForSeason();
        SeasonReminder.Schedule(now);
        if (SeasonPassPref.IsStartingTaskShown) Activate();
        if (SeasonPassAnalytics.HasReachedTheEnd) ReportFinishOnce();
    }

    /// <summary>
    /// Called when the season's first scene has played, and each time the player enters the map after that. From now on, levels give
    /// medals.
    /// </summary>
    public static void Activate()
    {
        SeasonPassPref.IsStartingTaskShown = true;
        Pass.IsCurrentlyActivated = true;
        Pass.Tickets.MarkAsUsed(SeasonStart);
        TryToGive5ExtraMoveReward();
    }

    /// <summary>Once the player has taken the first golden gift, they get a card for five more moves every two days.</summary>
    static void TryToGive5ExtraMoveReward()
    {
        var now = LocalTime.Now;
        if (!SeasonPassPref.IsVIP) return;
        if (!SeasonPassPref.IsVipRewardClaimed(0)) return;
        if ((now - SeasonPassPref.LastTimeGetReward).Days < DaysBetweenMoveCards) return;
        SeasonPassPref.LastTimeGetReward = now;
        MainContainer.MetaInventory.Booster5ExtraMoves++;
    }

    /// <summary>Called when a golden ticket is paid. If no season can use it now, it opens the next season.</summary>
    public static void ClaimVip()
    {
        bool canUseNow = SeasonPassPref.IsActive && Pass.TimeLeft > TimeSpan.Zero && !SeasonPassPref.IsVIP;
        if (canUseNow) SeasonPassPref.IsVIP = true;
        else Pass.Tickets.SpareCount++;
    }

    /// <summary>If there is a paid ticket for this season, opens the golden track.</summary>
    static void OpenTrackIfTicketIsPaid()
    {
        bool hasTicket = Pass.Tickets.TryToAssignTicket(SeasonStart, isTrackOpen: SeasonPassPref.IsVIP, out var giftsTakenWithTicket);
        if (!hasTicket) return;
        SeasonPassPref.IsVIP = true;
        foreach (int step in giftsTakenWithTicket) SeasonPassPref.SetVipRewardClaimed(step, true);  // each can only be taken once
    }

    /// <summary>If the player has a golden ticket, saves which season it has opened and which golden gifts are taken.</summary>
    static void RememberTicket()
    {
        if (!SeasonPassPref.IsVIP) return;
        // An old version left claims of steps that the player hasn't reached in this season. They don't count.
        var reachedSteps = Config.SeasonPassStepInfos.Select(step => step.Step).Where(step => step <= SeasonPassPref.CurrentStep);
        Pass.Tickets.Remember(SeasonStart, reachedSteps.Where(SeasonPassPref.IsVipRewardClaimed));
    }

    /// <summary>
    /// For the developer options: lets the season end now. The player gets its remaining portraits and guests when they next enter the map.
    /// </summary>
    public static void CutShort()
    {
        var now = Run.Current.Clock.Utc;
        SeasonPassPref.FinishTime = now;
        if (Pass.Period.StartTime is { } start) Pass.Period.Begin(start, now);
    }

    /// <summary>
    /// For the developer options: deletes the season with all its progress. The player keeps the portraits, the guests in the garden and
    /// the cards for five more moves.
    /// </summary>
    public static void Clear()
    {
        Pass.Period.Forget();
        ResetAfterSeason();
    }
}
