using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// Sends the configuration of the season pass to games that start. A season lasts three months of the Persian calendar. All seasons have
/// the same steps, but different names, pictures and guests (characters who come to the garden).
/// </summary>
sealed class SeasonFeature : Feature
{
    const int MonthsInASeason = 3;

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        var persian = new PersianCalendar();
        var today = Today(world);
        int year = persian.GetYear(today);
        int quarter = (persian.GetMonth(today) - 1) / MonthsInASeason;
        var firstDay = persian.ToDateTime(year, quarter * MonthsInASeason + 1, 1, 0, 0, 0, 0);
        var firstDayOfNext = persian.AddMonths(firstDay, MonthsInASeason);

        var config = ConfigFor(world, quarter, year);
        config["StartTime"] = StartOf(world, firstDay).ToUnixTimeSeconds();
        config["EndTime"] = StartOf(world, firstDayOfNext).ToUnixTimeSeconds();
        reply.Cohort["season-pass-config-key"] = config;
    }

    // The server's calendar counts days, but .NET's Persian calendar needs a DateTime.
    static DateTime Today(World world) => Calendar.Date(world.Calendar.Day(world.Now)).ToDateTime(TimeOnly.MinValue);
    static DateTimeOffset StartOf(World world, DateTime day) => world.Calendar.Midnight(Calendar.Day(DateOnly.FromDateTime(day)));

    /// <param name="quarter">The season's quarter of the Persian year, from 0.</param>
    internal static JsonNode ConfigFor(World world, int quarter, int year)
    {
        var config = world.Content.Tree("data/SeasonPass/Wemble/SeasonPassConfig");
        SetSeasonValues(config, world.Content.Tree("data/SeasonPass/Seasons")["All"]![quarter]!, year);
        return config;
    }

    /// <summary>Replaces the values in the configuration that are different in each season.</summary>
    static void SetSeasonValues(JsonNode config, JsonNode season, int year)
    {
        string SeasonValue(string name) => (string)season[name]!;
        string id = FormattableString.Invariant($"{SeasonValue("name")}-{year}");
        config["SeasonPassId"] = id;
        config["containerPath"] = SeasonValue("look");
        config["SeasonPassStartTaskPath"] = SeasonValue("scene");
        var reports = config["SeasonPassAnalyticConfig"]!;
        reports["seasonPassId"] = id;
        reports["seasonPassName"] = SeasonValue("name");

        int guestIndex = 0;
        foreach (var step in config["SeasonPassStepInfos"]!.AsArray())
        {
            var freeReward = step!["FreeReward"];
            if (freeReward?["ProfilePictureKey"] != null) freeReward["ProfilePictureKey"] = SeasonValue("portraitKey");

            // Each golden reward that has a scene ("TaskItemPath") shows one of the season's guests.
            var goldenReward = step["VIPReward"];
            if (goldenReward?["TaskItemPath"] == null) continue;
            var guest = season["guests"]![guestIndex]!;
            step["stepTitle"] = (string)guest["title"]!;
            goldenReward["TaskItemPath"] = (string)guest["scene"]!;
            goldenReward["previewTaskModelPath"] = (string)guest["preview"]!;
            guestIndex++;
        }
    }
}
