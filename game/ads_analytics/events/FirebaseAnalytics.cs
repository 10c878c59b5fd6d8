using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>How often the game is opened, and how far the player gets.</summary>
public static class FirebaseAnalytics
{
    static void Report(string name, string detail = "") => Run.Current.Get<EventJournal>().Add(new("Firebase", name, detail));

    static string LevelReached => $"level={MainContainer.MetaInventory.LastLevel}";

    public static void FirstOpen() => Report("first_app_open");
    public static void AppOpen() => Report("app_open");
    public static void TutorialBegin() => Report("tutorial_begin");
    public static void TutorialEnd() => Report("tutorial_end");
    public static void LevelStart() => Report("level_start", LevelReached);
    public static void LevelUp() => Report("level_up", LevelReached);
}
