namespace Wemble.Meta;

/// <summary>The list of all days of the story, in their order.</summary>
public sealed class DayRepository : IConfig
{
    public const string Path = "story/map_day_repository";

    public List<Days> days = [];
}

/// <summary>An entry in the list of days.</summary>
/// <param name="key">The word "Day" followed by the day's number.</param>
/// <param name="DayModel">The path of the day's file.</param>
public sealed record Days(string key, string DayModel);
