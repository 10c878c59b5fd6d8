using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>The rectangle of ground that a thing covers. Its corners are given in tiles from the thing's place.</summary>
/// <param name="CanBeStoodOn">True for a bridge, for example.</param>
readonly record struct Footprint(Vector2 From, Vector2 To, bool CanBeStoodOn = false)
{
    public bool IsEmpty => From == To;

    /// <param name="fromThing">The way from the thing's place to the point, in tiles.</param>
    public bool Contains(Vector2 fromThing) => fromThing.X > From.X && fromThing.X < To.X && fromThing.Y > From.Y && fromThing.Y < To.Y;
}

/// <summary>The footprints of pictures and puppets, from town/footprints.txt.</summary>
sealed class Footprints
{
    const string File = "town/footprints.txt";

    /// <summary>Each line of the file is valid for all pictures whose names begin with its prefix.</summary>
    readonly List<(string NamePrefix, Footprint Footprint)> entries = [];

    /// <summary>Reads from footprints.txt how much ground the thing in each picture covers.</summary>
    public void Read(BuildContext context)
    {
        if (!context.Has(File)) return;
        string[] lines = context.Read(File).Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string[] words = lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length == 0 || words[0] == "#") continue;
            string? offset = Array.Find(words, word => word.StartsWith("at=", StringComparison.Ordinal));
            var size = Numbers.ParsePoint(words.ElementAtOrDefault(1));
            var middle = Numbers.ParsePoint(offset?["at=".Length..] ?? "0,0");
            if (size == null || middle == null)
            {
                context.AddMistake(File, i + 1, "write the picture, then its tiles along x and along y: iso-bench .6,1.5 at=0,.2");
                continue;
            }
            var halfSize = size.Value / 2;
            bool canBeStoodOn = words.Contains("open");
            entries.Add((words[0], new(middle.Value - halfSize, middle.Value + halfSize, canBeStoodOn)));
        }
    }

    /// <returns>
    /// The footprint of the longest prefix that fits. Empty for pictures that aren't in the file: people can step over such things.
    /// </returns>
    public Footprint Of(string picture, float scale = 1)
    {
        var (_, footprint) = entries
            .Where(entry => picture.StartsWith(entry.NamePrefix, StringComparison.Ordinal))
            .OrderByDescending(entry => entry.NamePrefix.Length)
            .FirstOrDefault();
        return footprint with { From = footprint.From * scale, To = footprint.To * scale };
    }
}
