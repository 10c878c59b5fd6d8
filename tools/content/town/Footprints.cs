using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>The ground that a thing stands on: two corners, in tiles from its place.</summary>
/// <param name="IsOpen">One may stand there: a bridge, a jetty.</param>
readonly record struct Footprint(Vector2 From, Vector2 To, bool IsOpen = false)
{
    public bool IsEmpty => From == To;

    /// <param name="away">From the thing's place, in tiles.</param>
    public bool Contains(Vector2 away) => away.X > From.X && away.X < To.X && away.Y > From.Y && away.Y < To.Y;
}

/// <summary>The footprints of pictures and puppets, from town/footprints.txt.</summary>
sealed class Footprints
{
    const string File = "town/footprints.txt";

    readonly List<(string Beginning, Footprint Footprint)> known = [];

    public void Read(BuildContext context)
    {
        if (!context.Has(File)) return;
        string[] lines = context.Read(File).Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is not [not "#", ..] words) continue;
            string? at = Array.Find(words, word => word.StartsWith("at=", StringComparison.Ordinal));
            if (words.Length < 2 || Numbers.ParsePoint(words[1]) is not { } size || Numbers.ParsePoint(at?[3..] ?? "0,0") is not { } middle)
            {
                context.AddMistake(File, i + 1, "write the picture, then its tiles along x and along y: iso-bench .6,1.5 at=0,.2");
                continue;
            }
            known.Add((words[0], new(middle - size / 2, middle + size / 2, words.Contains("open"))));
        }
    }

    /// <summary>Empty for what is small enough to step over.</summary>
    public Footprint Of(string picture, float scale = 1)
    {
        var (_, print) = known.Where(k => picture.StartsWith(k.Beginning, StringComparison.Ordinal))
            .OrderByDescending(k => k.Beginning.Length).FirstOrDefault();
        return print with { From = print.From * scale, To = print.To * scale };
    }
}
