using Wemble.Events;
using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>Keeps features from greeting an act or a test that is about something else. Their own ones undo this.</summary>
static class Quiet
{
    /// <summary>Whoever would greet a player on the map by its own files, without a server. A new feature of that kind adds its line.</summary>
    public static void All(Run run)
    {
        Season();
        Fair();
        ABTestRepository.EndlessConfig.Save("{}");
        ABTestRepository.BeginnersLuckActivision.Set(0);
        (DailyRewardData.Active, PiggyBankPrefs.IsUserSeeNew) = (true, true);
        MetaTutorialController.IsSunflowerTutorialShown = MetaTutorialController.IsHotStreakTutorialShown = true;
        foreach (string key in (string[])[HotStreakPref.LastTimeShownKey, EventSunflowerPref.LastTimeShownKey])
            run.Get<Prefs>().Set(key, run.Clock.Utc.AddYears(1));
    }

    /// <summary>No season of the game's own begins by itself.</summary>
    public static void Season() => SeasonPassConfig.Local.IsActive = false;

    /// <summary>No fair opens; one that is open stays so.</summary>
    public static void Fair()
    {
        var fair = DecorationEventContainer.Current;
        fair.DecorationEventConfig.decorationEventActivationConfig.isActive = fair.Prefs.IsActive;
    }
}
