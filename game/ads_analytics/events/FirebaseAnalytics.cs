using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>How often the game is opened.</summary>
public static class FirebaseAnalytics
{
    static void Report(string name) => Run.Current.Get<EventJournal>().Add(new("Firebase", name));

    public static void FirstOpen() => Report("first_app_open");
    public static void AppOpen() => Report("app_open");
}
