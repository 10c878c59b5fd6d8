using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>Begins and ends the player's seasons. It is asked at each entry to the map, after the map's own repairs.</summary>
public static class SeasonPassLogic
{
    // SAVE: the key, and the season whose claims an old version left standing.
    const string RepairKey = "Is_2.5.0_Bug_Fixed", RepairedSeason = "Vadizov Izodiz";
    const int DaysBetweenCards = 2;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static SeasonPassConfig Config => Pass.SeasonPassConfig;

    /// <returns>A season that the player knew has ended and is settled. The next check may begin another.</returns>
    public static bool CheckSeasonPassState()
    {
        var now = Run.Current.Clock.Now;
        RepairClaimsOfTheSeasonBefore();
        NoteTicket();
        bool hasEnded = SeasonPassPref.FinishTime < now && EndSeason();
        if (!GoBackToLastSeason() && hasEnded) return true;
        Pass.ChooseConfig();
        if (!SeasonPassPref.IsActive && HasJoined()) SeasonPassPref.IsActive = true;

        if (SeasonPassPref.IsActive && SeasonPassPref.FinishTime != null) GoOn(now);
        else if (IsAvailable(now)) StartSeason(now);
        return false;
    }

    /// <summary>The clock was wrong for a while.</summary>
    static bool GoBackToLastSeason()
    {
        bool isAnother = Pass.Period.TryReopen();
        if (Pass.Period.EndTime is { } end) SeasonPassPref.FinishTime = end;
        if (!isAnother) return false;
        SeasonPassPref.IsEventClaimed = false;
        SeasonHearts.Follow();
        return true;
    }

    static DateTimeOffset Began => Pass.Period.StartTime ?? default;

    static void NoteTicket()
    {
        if (!SeasonPassPref.IsVIP) return;
        // Claims of steps that are still ahead were left standing by an old version, unless another pass has brought them: that is noted already.
        var reached = Config.SeasonPassStepInfos.Select(step => step.Step).Where(step => step <= SeasonPassPref.CurrentStep);
        Pass.Tickets.Note(Began, reached.Where(SeasonPassPref.IsVipRewardClaimed));
    }

    /// <summary>One that was paid for opens the season's golden gifts.</summary>
    static void TakeTicket()
    {
        if (Pass.Tickets.Take(Began, SeasonPassPref.IsVIP) is { } gifts)
        {
            SeasonPassPref.IsVIP = true;
            foreach (int step in gifts) SeasonPassPref.SetVipRewardClaimed(step, true);
        }
        SeasonHearts.Follow();
    }

    /// <summary>An old version switched off players who had joined.</summary>
    static bool HasJoined() => SeasonPassPref.FinishTime != null && SeasonPassPref.StartTime is { } start && Config.IsOpenAt(start);

    static void RepairClaimsOfTheSeasonBefore()
    {
        if (PlayerPrefHelper.GetBool(RepairKey)) return;
        if (Config.SeasonPassId == RepairedSeason) SeasonGifts.TakeBackClaims(step => step <= SeasonPassPref.CurrentStep);
        PlayerPrefHelper.SetBool(RepairKey, true);
        Run.Current.Get<Prefs>().Save();
    }

    static bool IsAvailable(DateTimeOffset now) =>
        Config.IsActive && MainContainer.MetaInventory.LastLevel >= Config.ActivisionLevel && Run.Current.Get<TaskStates>().HasReached(Config.ActivationDay, Config.ActivationTask) && Config.IsOpenAt(now);

    public static void StartSeason(DateTimeOffset now)
    {
        (SeasonPassPref.IsEventClaimed, SeasonPassPref.IsActive) = (false, true);
        var finish = SameHourAfter(now, Config.DurationInDays);
        (SeasonPassPref.StartTime, SeasonPassPref.FinishTime) = (now, finish);
        Pass.Period.Begin(now, finish);
        SeasonKeepsakes.Promised = SeasonKeepsakes.ChooseFor(Config);
        Pass.ChooseConfig();
        TakeTicket();
    }

    /// <summary>By the wall clock, also where summer time lies between.</summary>
    static DateTimeOffset SameHourAfter(DateTimeOffset now, int days) => LocalTime.At(now.DateTime.AddDays(days));

    static void GoOn(DateTimeOffset now)
    {
        TakeTicket();
        SeasonReminder.Check(now);
        if (SeasonPassPref.IsStartingTaskShown) Activate();
        if (SeasonPassAnalytics.HasReachedTheEnd) ReportFinishOnce();
    }

    /// <summary>The season has introduced itself: levels count from here on.</summary>
    public static void Activate()
    {
        SeasonPassPref.IsStartingTaskShown = Pass.IsCurrentlyActivated = true;
        Pass.Tickets.Use(Began);
        TryToGive5ExtraMoveReward();
    }

    static void TryToGive5ExtraMoveReward()
    {
        var now = LocalTime.Now;
        if (!SeasonPassPref.IsVIP || !SeasonPassPref.IsVipRewardClaimed(0) || (now - SeasonPassPref.LastTimeGetReward).Days < DaysBetweenCards) return;
        SeasonPassPref.LastTimeGetReward = now;
        MainContainer.MetaInventory.Booster5ExtraMoves++;
    }

    static bool EndSeason()
    {
        bool wasKnown = SeasonPassPref.IsStartingTaskShown;
        if (wasKnown && !SeasonPassPref.IsEventClaimed)
        {
            SeasonGifts.ClaimRemainedRewards();
            ReportFinishOnce();
            SeasonPassPref.IsEventClaimed = true;
            NoteTicket();
            Pass.Tickets.Use(Began);
        }
        Pass.Period.End();
        Follow();
        return wasKnown;
    }

    /// <summary>Its time is up before its day: the next entry to the map settles it.</summary>
    public static void CutShort()
    {
        var now = Run.Current.Clock.Utc;
        SeasonPassPref.FinishTime = now;
        if (Pass.Period.StartTime is { } began) Pass.Period.Begin(began, now);
    }

    static void ReportFinishOnce()
    {
        if (SeasonPassPref.IsStepsFinished) return;
        SeasonPassPref.IsStepsFinished = true;
        SeasonPassAnalytics.SeasonPassFinished();
    }

    /// <summary>Portraits, the garden's prizes and the cards for five moves stay.</summary>
    public static void Clear()
    {
        Pass.Period.Forget();
        Follow();
    }

    static void Follow()
    {
        (Pass.IsCurrentlyActivated, Pass.PointClaimedFromLevel) = (false, 0);
        SeasonHearts.Follow();
        Pass.ChooseConfig();
    }

    /// <summary>A ticket is paid. If no season can take it now, it waits for the next.</summary>
    public static void ClaimVip()
    {
        if (SeasonPassPref.IsActive && Pass.TimeLeft > TimeSpan.Zero && !SeasonPassPref.IsVIP) SeasonPassPref.IsVIP = true;
        else Pass.Tickets.Ahead++;
    }
}
