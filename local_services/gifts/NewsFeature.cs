using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>The news of the week, in both languages: the season, a gift code, the events, the town's page.</summary>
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
        string Term(string name) => world.Content.Term($"News/{name}", language);
        JsonObject Item(string icon, string name, string? text = null) => new()
        {
            ["language"] = language, ["hasIcon"] = true, ["iconImageID"] = icon, ["newsTitle"] = Term($"{name}/Title"), ["description"] = text ?? Term($"{name}/Text"),
        };

        yield return Item("star", $"Season{(new PersianCalendar().GetMonth(world.Now.DateTime) - 1) / MonthsInASeason + 1}");
        yield return Item("gift", "Code");
        if (RunningEvents(world, language).Select(NameOf).ToArray() is [_, ..] events) yield return Item("clock", "Week", string.Join(language == "fa" ? "، " : ", ", events));
        var page = Item("heart", "Page");
        (page["hasButton"], page["buttonText"], page["buttonUrl"]) = (true, Term("Page/Button"), TownPageFeature.Path);
        yield return page;

        string NameOf(NewsEntry one)
        {
            int level = one.FromLevel(world);
            return string.Format(CultureInfo.InvariantCulture, Term("Week/Event"), world.Content.Term(one.Title, language), language == "fa" ? Product.InPersianDigits(level) : level);
        }
    }

    /// <summary>Only what is there when the player looks for it. What they meet first comes first.</summary>
    static IEnumerable<NewsEntry> RunningEvents(World world, string language) =>
        CalendarFeature.AllEvents.Where(one => one.Runs(world)).Select(one => one.News).OfType<NewsEntry>()
            .Where(one => one.Language == null || one.Language == language).OrderBy(one => one.FromLevel(world));
}
