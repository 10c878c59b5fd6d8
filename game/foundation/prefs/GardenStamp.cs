using System.Security.Cryptography;

namespace Wemble.Foundation;

/// <summary>
/// Which state of the garden this is: a new stamp comes with whatever the player earns, spends, plays, chooses or names, never by merely opening the game.
/// It travels with the garden, and so does the line of the stamps that it had before: two gardens tell by them which one goes on from the other.
/// SAVE: the key names.
/// </summary>
public static class GardenStamp
{
    /// <summary>When it was last played.</summary>
    public const string TimeKey = "garden_last_played";

    /// <summary>Of the gardens that were uploaded anywhere, the latest last: by that one a garden is known where its server keeps no stamps.</summary>
    public const string HistoryKey = "garden_line";

    const string IdKey = "garden_stamp", OfOlderVersion = "older-";

    // An exchange after each level, for some months.
    const int LongestLine = 1000;

    /// <summary>Empty while nothing has been played.</summary>
    public static string Id => Stored.Text(IdKey) ?? "";

    /// <summary>An older version of the game has played it and uploaded it: nothing has happened in it since.</summary>
    public static bool IsFromOlderVersion => Id.StartsWith(OfOlderVersion, StringComparison.Ordinal);

    public static void Renew(bool isFromOlderVersion = false)
    {
        Stored.Set(IdKey, (isFromOlderVersion ? OfOlderVersion : "") + RandomNumberGenerator.GetHexString(10, lowercase: true));
        Stored.Set(TimeKey, Run.Current.Clock.Utc);
    }

    /// <summary>The garden here is that one, or has grown from it.</summary>
    public static bool HistoryContains(string stamp) => IsInHistory(Stored.Text(HistoryKey), stamp);

    public static bool IsInHistory(string? line, string stamp) => line?.Split(' ').Contains(stamp) == true;

    /// <summary>From now on it does, and from the last of them last.</summary>
    /// <param name="stamps">With blanks between them, as in a line.</param>
    public static void AddToHistory(string stamps)
    {
        string line = $"{Stored.Text(HistoryKey)} {stamps}";
        Stored.Set(HistoryKey, string.Join(' ', line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Reverse().Distinct().Take(LongestLine).Reverse()));
    }
}
