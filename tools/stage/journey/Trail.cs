using Wemble.AdsAnalytics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>
/// Writes a line into a file for each event that the game records, with the time and what the player has. If two versions of the game write
/// the same file, they behave the same.
/// </summary>
sealed class Trail(string file) : IDisposable
{
    readonly StreamWriter lines = File.CreateText(file);

    public void Record(Run run)
    {
        run.Get<EventJournal>().Added += entry => Write(run, entry);
        run.Get<ResourceJournal>().Added += entry => Write(run, entry);
    }

    void Write(Run run, object entry) => lines.WriteLine($"{run.Clock.Time:0.000} {entry} {Belongings.Now} " +
        $"{AnalyticsSourceSinkPref.ItemType} {AnalyticsSourceSinkPref.ItemPart1} {AnalyticsPref.GetLastLocation()}");

    public void Dispose() => lines.Dispose();
}
