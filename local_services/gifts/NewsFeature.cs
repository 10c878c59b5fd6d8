using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// The weekly news that the game shows, in both languages: the season, a gift code, this week's events, and the town's page.
/// </summary>
sealed class NewsFeature : Feature
{
    const int MonthsInASeason = 3;

    public override void AddToStartUp(World world, StartUpSections reply) => reply.Config["meta_news"] = new JsonObject
    {
        ["version"] = world.Calendar.Week(world.Now),
        ["newsList"] = new JsonArray([.. Items(world, "fa"), .. Items(world, "en")]),
    };

    static IEnumerable<JsonNode> Items(World world, string language)
    {
        bool isPersian = language == "fa";
        string Term(string name) => world.Content.Term($"News/{name}", language);
        JsonObject Item(string icon, string name, string? text = null) => new()
        {
            ["language"] = language,
            ["hasIcon"] = true,
            ["iconImageID"] = icon,
            ["newsTitle"] = Term($"{name}/Title"),
            ["description"] = text ?? Term($"{name}/Text"),
        };

        int season = (new PersianCalendar().GetMonth(world.Now.DateTime) - 1) / MonthsInASeason + 1;
        yield return Item("star", $"Season{season}");
        yield return Item("gift", "Code");

        string[] events = [.. RunningEvents(world, language).Select(Describe)];
        if (events.Length > 0) yield return Item("clock", "Week", string.Join(isPersian ? "، " : ", ", events));

        var townPage = Item("heart", "Page");
        townPage["hasButton"] = true;
        townPage["buttonText"] = Term("Page/Button");
        townPage["buttonUrl"] = TownPageFeature.Path;
        yield return townPage;

        // The event's name, and the level from which the player can take part.
        string Describe(NewsEntry entry)
        {
            int level = entry.FromLevel(world);
            object levelText = isPersian ? Product.InPersianDigits(level) : level;
            return string.Format(CultureInfo.InvariantCulture, Term("Week/Event"), world.Content.Term(entry.Title, language), levelText);
        }
    }

    /// <summary>The events that are running now, beginning with those that need the lowest level.</summary>
    static IEnumerable<NewsEntry> RunningEvents(World world, string language) =>
        CalendarFeature.AllEvents.Where(calendarEvent => calendarEvent.Runs(world)).Select(calendarEvent => calendarEvent.News)
            .OfType<NewsEntry>()
            .Where(entry => entry.Language == null || entry.Language == language).OrderBy(entry => entry.FromLevel(world));
}
