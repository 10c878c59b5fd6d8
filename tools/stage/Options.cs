using System.Globalization;
using System.Numerics;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>What was asked for on the command line: plain words, and options as <c>--name value</c>.</summary>
sealed class Options
{
    readonly Dictionary<string, string> named = [];
    public List<string> Words { get; } = [];

    public Options(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--")) Words.Add(args[i]);
            else if (i + 1 < args.Length && !args[i + 1].StartsWith("--")) named[args[i][2..]] = args[++i];
            else named[args[i][2..]] = "";
        }
    }

    public bool Has(string name) => named.ContainsKey(name);
    public string Text(string name, string otherwise) => named.GetValueOrDefault(name, otherwise);
    public int Int(string name, int otherwise) => named.TryGetValue(name, out string? text) ? int.Parse(text, CultureInfo.InvariantCulture) : otherwise;
    public double Number(string name, double otherwise) => named.TryGetValue(name, out string? text) ? double.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    public string Language => Text("lang", "fa");

    public Vector2 Size
    {
        get
        {
            string[] sides = Text("size", "1920x1080").Split('x');
            return new(int.Parse(sides[0], CultureInfo.InvariantCulture), int.Parse(sides[1], CultureInfo.InvariantCulture));
        }
    }

    public Run NewRun() => new(new() { Seed = Int("seed", 1), Data = named.GetValueOrDefault("data") });
}
