using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Which text a reminder of the season uses.</summary>
public enum NotifScenarios { First = 0, Second = 1, Third = 2, None = 3 }

/// <summary>
/// Schedules a notification that reminds the player of the running season. If no text or hour fits now, the notification that was scheduled
/// before stays.
/// </summary>
static class SeasonReminder
{
    /// <summary>Players who haven't opened the pass after this many days are reminded of it.</summary>
    const int DaysUnopened = 2;

    /// <summary>If fewer days than this are left, the reminder says that the season ends soon.</summary>
    const int LastDays = 4;

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    public static void Schedule(DateTimeOffset now)
    {
        var start = SeasonPassPref.StartTime ?? now;
        var finish = SeasonPassPref.FinishTime ?? now;
        var scenario = ChooseScenario(now, start, finish);
        var hours = Config.NotificationHours.FindAll(IsLaterThanNow);
        if (scenario == NotifScenarios.None || hours.Count == 0) return;

        int chosenHour = hours[Run.Current.VisualRandom.Next(hours.Count)];
        var time = TimeUtil.StartOfDay(now).AddHours(chosenHour);
        if (scenario == NotifScenarios.First) time = time.AddDays(1);  // the first reminder comes at least 24 hours from now
        NotificationController.NotifIdSeasonPass.Replace(NotificationHelper.CreateSeasonPass(time, (int)scenario));

        bool IsLaterThanNow(int hour) => hour > now.Hour && hour < 24;  // a wrong hour in the settings, such as 30, is left out
    }

    /// <summary>
    /// Chooses the reminder's text. The first one is for players who haven't opened the pass, the second tells of free gifts that are left,
    /// and the third says that the season ends soon.
    /// </summary>
    static NotifScenarios ChooseScenario(DateTimeOffset now, DateTimeOffset start, DateTimeOffset finish)
    {
        if (!Config.IsActive) return NotifScenarios.None;
        int daysPassed = (now - start).Days;
        int halfOfSeason = (finish - start).Days / 2;
        bool areFreeGiftsLeft = Config.OrdinarySteps.Any(step => !SeasonPassPref.IsFreeRewardClaimed(step.Step));

        // When players open the pass for the first time, they read the tutorial's first page.
        bool isOpened = SeasonPassMainTutorialPref.IsDone(SeasonPassMainTutorialPref.Welcome);
        if (areFreeGiftsLeft && daysPassed >= DaysUnopened && !isOpened) return NotifScenarios.First;

        // In the second half of the season, players who have free gifts left get the second text, even if the season ends soon.
        if (areFreeGiftsLeft && daysPassed >= halfOfSeason) return NotifScenarios.Second;
        if ((finish - now).Days < LastDays) return NotifScenarios.Third;
        return NotifScenarios.None;
    }
}
