using Wemble.Ui;

namespace Wemble.Passes;

public enum NotifScenarios { First = 0, Second = 1, Third = 2, None = 3 }

/// <summary>Reminds of a running season at one of its hours. Where nothing fits, the earlier reminder stays.</summary>
static class SeasonReminder
{
    const int DaysUnopened = 2, LastDays = 4;

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    public static void Check(DateTimeOffset now)
    {
        var scenario = Choose(now, SeasonPassPref.StartTime ?? now, SeasonPassPref.FinishTime ?? now);
        var hours = Config.NotificationHours.FindAll(hour => hour > now.Hour && hour < 24);
        if (scenario == NotifScenarios.None || hours.Count == 0) return;
        var time = TimeUtil.StartOfDay(now).AddHours(hours[Run.Current.VisualRandom.Next(hours.Count)]).AddDays(scenario == NotifScenarios.First ? 1 : 0);
        NotificationController.NotifIdSeasonPass.Replace(NotificationHelper.CreateSeasonPass(time, (int)scenario));
    }

    static NotifScenarios Choose(DateTimeOffset now, DateTimeOffset start, DateTimeOffset finish)
    {
        if (!Config.IsActive) return NotifScenarios.None;
        int passed = (now - start).Days;
        bool areGiftsLeft = Config.OrdinarySteps.Any(step => !SeasonPassPref.IsFreeRewardClaimed(step.Step));
        if (areGiftsLeft && passed >= DaysUnopened && !SeasonPassMainTutorialPref.IsDone(SeasonPassMainTutorialPref.Welcome)) return NotifScenarios.First;
        if (areGiftsLeft && passed >= (finish - start).Days / 2) return NotifScenarios.Second;
        return (finish - now).Days < LastDays ? NotifScenarios.Third : NotifScenarios.None;
    }
}
