using System.Diagnostics;
using System.Globalization;

namespace Wemble.Tests.Host.Store;

public class KillTests
{
    /// <summary>Each kill needs a new process, so there are only a few. Set WEMBLE_KILLS=200 to try more.</summary>
    static int Kills => int.Parse(Environment.GetEnvironmentVariable("WEMBLE_KILLS") ?? "12", CultureInfo.InvariantCulture);

    [Fact]
    public void ProcessThatIsKilledWhileItSavesKeepsItsLastCompleteSave() =>
        Parallel.For(0, 4, new ParallelOptions { MaxDegreeOfParallelism = 4 }, row => KillInARow(row, Kills / 4));

    static void KillInARow(int seed, int times)
    {
        using var folder = new TempFolder();
        var chance = new Random(seed);
        for (int i = 0; i < times; i++)
        {
            int promised = KillAfter(flushes: chance.Next(1, 30), folder);
            using var run = new Run(new() { Strict = true, Data = folder });
            var prefs = run.Get<Prefs>();
            int saved = prefs.Int("count");
            Assert.True(saved >= promised, $"{promised} was flushed, but {saved} came back");
            Assert.Equal((saved, saved), (prefs.Encrypted.Int("count"), prefs.Protected.Int("count")));
            Assert.Equal(new string('x', saved % 5000), prefs.Text("long"));
            run.Step();
            Assert.Empty(run.Log);
        }
    }

    /// <returns>The last count that the process said was on disk.</returns>
    static int KillAfter(int flushes, string folder)
    {
        var start = new ProcessStartInfo("dotnet",
            [typeof(KillTests).Assembly.Location, "save-for-ever", folder]) { RedirectStandardOutput = true };
        start.Environment["DOTNET_EnableDiagnostics"] = "0";  // a killed process would leave its diagnostic pipes behind
        using var process = Process.Start(start)!;
        string promised = "";
        for (int i = 0; i < flushes; i++)
            promised = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The saving process ended by itself.");
        process.Kill();
        process.WaitForExit();
        return int.Parse(promised, CultureInfo.InvariantCulture);
    }

    /// <summary>What the killed process does.</summary>
    internal static void SaveForEver(string folder)
    {
        using var run = new Run(new() { Strict = true, Data = folder });
        var prefs = run.Get<Prefs>();
        for (int count = prefs.Int("count") + 1; ; count++)
        {
            prefs.Set("count", count);
            prefs.Encrypted.Set("count", count);
            prefs.Protected.Set("count", count);
            prefs.Set("long", new string('x', count % 5000));
            run.Play(prefs.Flush);
            Console.WriteLine(count);
        }
    }
}
