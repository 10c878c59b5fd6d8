using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Wemble.ContentBuilder;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>What was asked for on the command line: plain words, and options as <c>--name value</c>.</summary>
sealed class Options
{
    readonly List<(string Name, string Value)> named = [];
    readonly ConcurrentDictionary<string, bool> asked = [];
    public List<string> Words { get; } = [];

    public Options(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--")) Words.Add(args[i]);
            else named.Add((args[i][2..], i + 1 < args.Length && !args[i + 1].StartsWith("--") ? args[++i] : ""));
        }
    }

    public bool Has(string name) => Last(name) != null;

    /// <summary>An option without its value is as good as none.</summary>
    public string Text(string name, string otherwise) => Last(name) is { Length: > 0 } text ? text : otherwise;
    public int Int(string name, int otherwise) => Parse(name, otherwise);
    public double Number(string name, double otherwise) => Parse(name, otherwise);

    /// <summary>The words of an option, which may be given several times.</summary>
    public string[] List(string name) =>
        [.. All(name).SelectMany(option => option.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    string? Last(string name) => All(name).LastOrDefault().Value;

    IEnumerable<(string Name, string Value)> All(string name)
    {
        asked[name] = true;
        return named.Where(option => option.Name == name);
    }

    /// <summary>Says which option the command has not asked for: it is mistyped, or means nothing beside the others. Null: all count.</summary>
    public string? Unused =>
        named.Find(option => !asked.ContainsKey(option.Name) && !Program.Everywhere.Contains($"--{option.Name} ", StringComparison.Ordinal)).Name is { } name
            ? $"--{name} means nothing here{Spelling.Suggest(name, asked.Keys)}" : null;

    T Parse<T>(string name, T otherwise) where T : IParsable<T> =>
        Last(name) is not { } text ? otherwise
        : T.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"--{name} wants a number, not '{text}'");

    public string Language => Text("lang", "fa") is var language && language is "fa" or "en" ? language : throw new FormatException("--lang takes fa or en");

    public void SetLanguage(Run run) => run.Get<Localization>().Language = Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;

    public Vector2 Size => SizeOr("1920x1080");

    Vector2 SizeOr(string otherwise)
    {
        string text = Text("size", otherwise);
        return text.Split('x') is [var width, var height] && int.TryParse(width, CultureInfo.InvariantCulture, out int x) && int.TryParse(height, CultureInfo.InvariantCulture, out int y)
            && x > 0 && y > 0 ? new(x, y) : throw new FormatException($"--size wants pixels such as 1280x720, not '{text}'");
    }

    /// <summary>The stage lives in Greenwich.</summary>
    public DateTimeOffset Now =>
        Last("now") is not { } text ? new RunSetup().StartsAt
        : DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var now) ? now.ToUniversalTime()
        : throw new FormatException($"--now wants a moment such as 2027-03-20T09:00, not '{text}'");

    /// <summary>With a server of its own, in memory, unless <c>--server</c> names one.</summary>
    public Run NewRun()
    {
        if (Last("data") == "") throw new FormatException("--data wants a folder");
        var run = new Run(new() { Seed = Int("seed", 1), StartsAt = Now, Data = Last("data") });
        using var here = run.Enter();
        run.WithServer();
        Foundation.ServerAddresses.Current.Server = Text("server", "");
        if (Has("days-built-in")) Online.OfflineContentReferenceContainer.Current.ShipOnly(Int("days-built-in", 3));
        return run;
    }

    /// <summary>Gets the game ready, in the size and language that were asked for.</summary>
    public void Prepare(Run run, string usualSize = "1920x1080")
    {
        run.Get<Screen>().Resize(SizeOr(usualSize));
        Game.Prepare(run);
        SetLanguage(run);
    }
}
