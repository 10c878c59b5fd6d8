using Wemble.AdsAnalytics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>All that a journey reports, a line each, with the moment and what the player has: two trails show any change of behaviour.</summary>
sealed class Trail(string file) : IDisposable
{
    readonly StreamWriter lines = File.CreateText(file);

    public void Follow(Run run)
    {
        run.Get<EventJournal>().Added += entry => Write(run, entry);
        run.Get<ResourceJournal>().Added += entry => Write(run, entry);
    }

    void Write(Run run, object entry) => lines.WriteLine($"{run.Clock.Time:0.000} {entry} {Belongings.Now} " +
        $"{AnalyticsSourceSinkPref.ItemType} {AnalyticsSourceSinkPref.ItemPart1} {AnalyticsPref.GetLastLocation()}");

    public void Dispose() => lines.Dispose();
}
