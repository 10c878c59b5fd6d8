using System.Globalization;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

public static partial class GameAnalytics
{
    const string Service = "GameAnalytics";

    static void Report(string name, string detail) => Run.Current.Get<EventJournal>().Add(new(Service, name, detail));

    public static void NewErrorEvent(ErrorSeverity severity, string message) => Report($"{severity}", message);

    /// <summary>Numbered groups of players and named ones are told apart.</summary>
    public static void SendCohort(string? name)
    {
        if (string.IsNullOrWhiteSpace(name)) return;
        Run.Current.Note($"GA cohort:{name}");
        if (int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) Report("dimension 03", $"{number}");
        else Report("dimension 02", name);
    }
}
