using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Tells a starting game the season of the Persian quarter: the game's own steps, in that season's dress.</summary>
sealed class SeasonFeature : Feature
{
    const int MonthsInASeason = 3;

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        var persian = new PersianCalendar();
        var today = Calendar.Date(world.Calendar.Day(world.Now)).ToDateTime(TimeOnly.MinValue);
        int year = persian.GetYear(today), quarter = (persian.GetMonth(today) - 1) / MonthsInASeason;
        var first = persian.ToDateTime(year, quarter * MonthsInASeason + 1, 1, 0, 0, 0, 0);
        long Midnight(DateTime date) => world.Calendar.Midnight(Calendar.Day(DateOnly.FromDateTime(date))).ToUnixTimeSeconds();

        var config = Season(world, quarter, year);
        (config["StartTime"], config["EndTime"]) = (Midnight(first), Midnight(persian.AddMonths(first, MonthsInASeason)));
        reply.Cohort["season-pass-config-key"] = config;
    }

    /// <param name="quarter">From 0.</param>
    internal static JsonNode Season(World world, int quarter, int year)
    {
        var config = world.Content.Tree("data/SeasonPass/Wemble/SeasonPassConfig");
        Dress(config, world.Content.Tree("data/SeasonPass/Seasons")["All"]![quarter]!, year);
        return config;
    }

    static void Dress(JsonNode config, JsonNode season, int year)
    {
        string Of(string name) => (string)season[name]!;
        string id = FormattableString.Invariant($"{Of("name")}-{year}");
        var reports = config["SeasonPassAnalyticConfig"]!;
        (config["SeasonPassId"], reports["seasonPassId"], reports["seasonPassName"]) = (id, id, Of("name"));
        (config["containerPath"], config["SeasonPassStartTaskPath"]) = (Of("look"), Of("scene"));
        int guests = 0;
        foreach (var step in config["SeasonPassStepInfos"]!.AsArray())
        {
            if (step!["FreeReward"] is { } gift && gift["ProfilePictureKey"] != null) gift["ProfilePictureKey"] = Of("portraitKey");
            if (step["VIPReward"] is not { } golden || golden["TaskItemPath"] == null) continue;
            string Guest(string name) => (string)season["guests"]![guests]![name]!;
            (step["stepTitle"], golden["TaskItemPath"], golden["previewTaskModelPath"]) = (Guest("title"), Guest("scene"), Guest("preview"));
            guests++;
        }
    }
}
