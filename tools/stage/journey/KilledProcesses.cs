using System.Globalization;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>
/// Kills games that run in processes of their own, and checks that the save is still there. Unlike a kill within one process, this can
/// also happen while the game is writing its save.
/// </summary>
static class KilledProcesses
{
    const int MaxMillisecondsUntilKill = 3000;

    // A player who has reached this level is replaced by a new one.
    const int LastLevel = 60;

    // The changes of the last two seconds before a kill may be lost. All older ones must be in the save.
    const int MillisecondsToSave = 2000;

    /// <summary>Starts and kills the game many times. Each start must find in the save what the player had shortly before.</summary>
    public static void Run(int kills, Options options)
    {
        int seed = options.Int("seed", 1);
        var chance = new Random(seed);
        var folder = new TempFolder();
        List<TimedBelongings> belongingsBefore = [];  // what the player had after each change in the last game
        int changes = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            var startsAt = belongingsBefore.LastOrDefault()?.At ?? new RunSetup().StartsAt;  // the time of the last change before the kill
            var belongings = PlayUntilKilled(folder, seed + kill, startsAt, chance.Next(MaxMillisecondsUntilKill));
            if (belongings.Count == 0) continue;  // the game has printed nothing
            if (belongingsBefore.Count > 0) CheckNothingLost(belongingsBefore, foundInSave: belongings[0], kill);
            belongingsBefore = belongings;
            changes += belongings.Count;
            if (belongings[^1].Has.Level < LastLevel) continue;

            // Another player begins.
            folder.Dispose();
            folder = new();
            belongingsBefore = [];
        }
        folder.Dispose();
        Console.WriteLine($"{kills} processes killed; {changes} changes of what the player has");
    }

    /// <returns>What the player had: first what the game has found in the save, then after each change.</returns>
    static List<TimedBelongings> PlayUntilKilled(string folder, int seed, DateTimeOffset startsAt, int millisecondsUntilKill)
    {
        using var game = OwnProcess.Start(
            "journey", "--witness", "--data", folder,
            "--seed", seed.ToString(CultureInfo.InvariantCulture), "--at", startsAt.ToString("O"));
        List<TimedBelongings> seen = [];

        // The first line comes when the game has read the save. Only then does the time until the kill begin.
        if (game.StandardOutput.ReadLine() is { } first) seen.Add(Read(first)!);
        var rest = game.StandardOutput.ReadToEndAsync();
        if (game.WaitForExit(millisecondsUntilKill))
            throw new InvalidOperationException($"The game ended by itself: seed {seed}. See above.");
        game.Kill();
        game.WaitForExit();
        string[] lines = rest.GetAwaiter().GetResult().Split('\n');
        seen.AddRange(lines.Select(Read).OfType<TimedBelongings>());  // leaves out the last line if the kill has cut it off
        return seen;
    }

    /// <returns>Null if the line was cut off by the kill.</returns>
    static TimedBelongings? Read(string line) => line.EndsWith('}') ? JsonSerializer.Deserialize<TimedBelongings>(line) : null;

    /// <summary>Checks that the game has found one of the states that may be the last saved one.</summary>
    static void CheckNothingLost(List<TimedBelongings> before, TimedBelongings foundInSave, int kill)
    {
        int lastSurelySaved = before.FindLastIndex(moment => moment.Milliseconds < before[^1].Milliseconds - MillisecondsToSave);
        if (before.Skip(Math.Max(0, lastSurelySaved)).Any(moment => moment.Has == foundInSave.Has)) return;
        throw new InvalidOperationException(
            $"After kill {kill} there should be {before[^1].Has}, or what was there a moment before. There are {foundInSave.Has}.");
    }
}
