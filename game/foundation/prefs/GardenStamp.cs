using System.Security.Cryptography;

namespace Wemble.Foundation;

/// <summary>
/// A random id for the current state of the garden. It changes whenever the player earns, spends, plays, chooses or names something, but
/// not when the game is only opened. The garden also keeps a history of its earlier stamps. With it the game can tell whether the garden in
/// the cloud is an older state of the one here, a newer one, or neither. SAVE: don't change the key names.
/// </summary>
public static class GardenStamp
{
    /// <summary>The key of the time when the garden last changed.</summary>
    public const string TimeKey = "garden_last_played";

    /// <summary>
    /// The key of the history: the stamps of all uploads, separated by spaces, the latest last. Older servers keep no stamps. A garden from
    /// there is recognised by the last stamp in its history.
    /// </summary>
    public const string HistoryKey = "garden_line";

    const string IdKey = "garden_stamp", OlderVersionPrefix = "older-";

    /// <summary>Enough for some months, with an upload after each level.</summary>
    const int MaxHistoryLength = 1000;

    /// <summary>The current stamp. Empty if the player hasn't played yet.</summary>
    public static string Id => Stored.Text(IdKey) ?? "";

    /// <summary>
    /// Whether the garden was last played with an older version of the game, which kept no stamps but has already uploaded the garden.
    /// </summary>
    public static bool WasUploadedByOlderVersion => Id.StartsWith(OlderVersionPrefix, StringComparison.Ordinal);

    /// <summary>Gives the garden a new stamp. Must be called when the player has changed something that the cloud has to save.</summary>
    public static void Renew(bool wasUploadedByOlderVersion = false)
    {
        string prefix = wasUploadedByOlderVersion ? OlderVersionPrefix : "";
        Stored.Set(IdKey, prefix + RandomNumberGenerator.GetHexString(10, lowercase: true));
        Stored.Set(TimeKey, Run.Current.Clock.Utc);
    }

    /// <summary>Whether the garden here once had this stamp, so that it is the same garden or a later state of it.</summary>
    public static bool HistoryContains(string stamp) => IsInHistory(Stored.Text(HistoryKey), stamp);

    public static bool IsInHistory(string? history, string stamp) => history?.Split(' ').Contains(stamp) == true;

    /// <summary>Adds stamps to the end of the history. Those that it already contains move to the end.</summary>
    /// <param name="stamps">One or several stamps, separated by spaces.</param>
    public static void AddToHistory(string stamps)
    {
        string history = $"{Stored.Text(HistoryKey)} {stamps}";
        var newestFirst = history.Split(' ', StringSplitOptions.RemoveEmptyEntries).Reverse().Distinct().Take(MaxHistoryLength);
        Stored.Set(HistoryKey, string.Join(' ', newestFirst.Reverse()));
    }
}
