namespace Wemble.Meta;

/// <summary>The story's days in their order: entry 0 is day 1.</summary>
public sealed class DayRepository : IConfig
{
    public const string Path = "story/map_day_repository";

    public List<Days> days = [];
}

/// <param name="key">"Day" and its number.</param>
/// <param name="DayModel">The path of the day's file.</param>
public sealed record Days(string key, string DayModel);
