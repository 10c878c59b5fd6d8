using Wemble.Events;
using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// Stops features from opening their greetings in acts and tests of other features. The acts and tests of the feature itself switch it on
/// again.
/// </summary>
static class Quiet
{
    /// <summary>
    /// Stops all features that greet the player on the map and need no server for it. If you write another such feature, add a line here.
    /// </summary>
    public static void StopGreetings(Run run)
    {
        StopSeason();
        StopNewFairs();
        ABTestRepository.EndlessConfig.Save("{}");  // an empty configuration switches the Endless Treasure off
        ABTestRepository.BeginnersLuckActivision.Set(0);
        DailyRewardData.Active = true;  // as if the daily rewards had begun today: the next one comes tomorrow
        PiggyBankPrefs.IsUserSeeNew = true;
        MetaTutorialController.IsHotStreakTutorialShown = true;
        MetaTutorialController.IsSunflowerTutorialShown = true;

        // These two events wait some hours after each greeting. With the last greeting in the future, they wait for ever.
        foreach (string key in (string[])[HotStreakPref.LastGreetingTimeKey, EventSunflowerPref.LastGreetingTimeKey])
            run.Get<Prefs>().Set(key, run.Clock.Utc.AddYears(1));
    }

    /// <summary>Stops the season that the game starts without a server.</summary>
    public static void StopSeason() => SeasonPassConfig.Local.IsActive = false;

    /// <summary>Stops new fairs from opening. A fair that is already open stays open.</summary>
    public static void StopNewFairs()
    {
        var fair = DecorationEventContainer.Current;
        fair.DecorationEventConfig.decorationEventActivationConfig.isActive = fair.Prefs.IsActive;
    }
}
