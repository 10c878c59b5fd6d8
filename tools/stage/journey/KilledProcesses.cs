using System.Globalization;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>Games in processes of their own, killed at any moment, in the middle of a saving too.</summary>
static class KilledProcesses
{
    const int MostMilliseconds = 3000, LastLevel = 60;

    // The disk may be so far behind; what is older must be there.
    const int MillisecondsToSave = 2000;

    public static void Run(int kills, Options options)
    {
        int seed = options.Int("seed", 1);
        var chance = new Random(seed);
        var folder = new TempFolder();
        List<Sight> before = [];
        int changes = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            var seen = PlayUntilKilled(folder, seed + kill, before.LastOrDefault()?.At ?? new RunSetup().StartsAt, chance.Next(MostMilliseconds));
            if (seen.Count == 0) continue;
            if (before.Count > 0) Compare(before, seen[0], kill);
            before = seen;
            changes += seen.Count;
            if (seen[^1].Has.Level < LastLevel) continue;
            folder.Dispose();
            (folder, before) = (new(), []);
        }
        folder.Dispose();
        Console.WriteLine($"{kills} processes killed; {changes} changes of what the player has");
    }

    static List<Sight> PlayUntilKilled(string folder, int seed, DateTimeOffset at, int milliseconds)
    {
        using var game = OwnProcess.Start("journey", "--witness", "--data", folder, "--seed", seed.ToString(CultureInfo.InvariantCulture), "--at", at.ToString("O"));
        List<Sight> seen = [];
        if (game.StandardOutput.ReadLine() is { } first) seen.Add(Read(first)!);
        var rest = game.StandardOutput.ReadToEndAsync();
        if (game.WaitForExit(milliseconds)) throw new InvalidOperationException($"The game ended by itself: seed {seed}. See above.");
        game.Kill();
        game.WaitForExit();
        seen.AddRange(rest.GetAwaiter().GetResult().Split('\n').Select(Read).OfType<Sight>());
        return seen;
    }

    /// <summary>The last line may be cut off.</summary>
    static Sight? Read(string line) => line.EndsWith('}') ? JsonSerializer.Deserialize<Sight>(line) : null;

    static void Compare(List<Sight> before, Sight found, int kill)
    {
        int oldest = before.FindLastIndex(sight => sight.Milliseconds < before[^1].Milliseconds - MillisecondsToSave);
        if (!before.Skip(Math.Max(0, oldest)).Any(sight => sight.Has == found.Has))
            throw new InvalidOperationException($"After kill {kill} there should be {before[^1].Has}, or what was there a moment before. There are {found.Has}.");
    }
}
