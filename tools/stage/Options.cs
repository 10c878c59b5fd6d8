using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Wemble.ContentBuilder;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// The arguments of a command: plain words, and options such as <c>--name value</c>. Remembers which options the command reads, because an
/// option that it never reads is probably a mistake.
/// </summary>
sealed class Options
{
    readonly List<(string Name, string Value)> given = [];

    /// <summary>The names of the options that the command has read, whether they are given or not.</summary>
    readonly ConcurrentDictionary<string, bool> namesRead = [];

    public List<string> Words { get; } = [];

    public Options(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--"))
            {
                Words.Add(args[i]);
                continue;
            }
            string name = args[i][2..];
            bool hasValue = i + 1 < args.Length && !args[i + 1].StartsWith("--");
            given.Add((name, hasValue ? args[i + 1] : ""));
            if (hasValue) i++;
        }
    }

    public bool Has(string name) => ValueOf(name) != null;

    /// <param name="defaultValue">The result if the option isn't given, or is given without a value.</param>
    public string Text(string name, string defaultValue) => ValueOf(name) is { Length: > 0 } text ? text : defaultValue;
    public int Int(string name, int defaultValue) => Parse(name, defaultValue);
    public double Number(string name, double defaultValue) => Parse(name, defaultValue);

    T Parse<T>(string name, T defaultValue) where T : IParsable<T>
    {
        string? text = ValueOf(name);
        if (text == null) return defaultValue;
        if (T.TryParse(text, CultureInfo.InvariantCulture, out var number)) return number;
        throw new FormatException($"--{name} wants a number, not '{text}'");
    }

    /// <summary>All words of an option. <c>--taps "1,2 3,4"</c> gives the same list as <c>--taps 1,2 --taps 3,4</c>.</summary>
    public string[] List(string name) =>
        [.. Read(name).SelectMany(option => option.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    /// <returns>The value that was given last. Empty if the option is given without a value, null if it isn't given.</returns>
    string? ValueOf(string name) => Read(name).LastOrDefault().Value;

    /// <summary>Finds each use of this option, and remembers that the command has read it.</summary>
    IEnumerable<(string Name, string Value)> Read(string name)
    {
        namesRead[name] = true;
        return given.Where(option => option.Name == name);
    }

    /// <summary>
    /// A message about an option that is given, but that the command hasn't read: it is mistyped, or has no meaning together with the
    /// others. Null if there is none.
    /// </summary>
    public string? UnusedOptionMessage
    {
        get
        {
            string? name = given.Find(option => !namesRead.ContainsKey(option.Name) && !IsForAllCommands(option.Name)).Name;
            return name == null ? null : $"--{name} means nothing here{Spelling.Suggest(name, namesRead.Keys)}";
        }
    }

    static bool IsForAllCommands(string name) => Program.HelpOnCommonOptions.Contains($"--{name} ", StringComparison.Ordinal);

    public string Language
    {
        get
        {
            string language = Text("lang", "fa");
            return language is "fa" or "en" ? language : throw new FormatException("--lang takes fa or en");
        }
    }

    public void SetLanguage(Run run) =>
        run.Get<Localization>().Language = Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;

    public Vector2 Size => SizeOr("1920x1080");

    Vector2 SizeOr(string defaultValue)
    {
        string text = Text("size", defaultValue);
        if (text.Split('x') is [var first, var second]
            && int.TryParse(first, CultureInfo.InvariantCulture, out int width)
            && int.TryParse(second, CultureInfo.InvariantCulture, out int height)
            && width > 0 && height > 0) return new(width, height);
        throw new FormatException($"--size wants pixels such as 1280x720, not '{text}'");
    }

    /// <summary>The time at which the game starts, from <c>--now</c>. The time zone is UTC unless the option names another.</summary>
    public DateTimeOffset Now
    {
        get
        {
            string? text = ValueOf("now");
            if (text == null) return new RunSetup().StartsAt;
            bool isValid = DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var now);
            if (!isValid) throw new FormatException($"--now wants a moment such as 2027-03-20T09:00, not '{text}'");
            return now.ToUniversalTime();
        }
    }

    /// <summary>The folder from <c>--data</c>. Null without it.</summary>
    string? DataFolder => ValueOf("data") is "" ? throw new FormatException("--data wants a folder") : ValueOf("data");

    /// <summary>
    /// Copies the folder from <c>--data</c>, so that pictures and measurements don't change anybody's garden. Null without <c>--data</c>.
    /// </summary>
    public TempFolder? CopyOfSave()
    {
        string? folder = DataFolder;
        if (folder == null) return null;
        var copy = new TempFolder();
        if (!Directory.Exists(folder)) return copy;  // a new player
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    /// <summary>
    /// Makes a run with the seed, the time and the save that the command line asks for. It has its own server in memory. With
    /// <c>--server URL</c> the game talks to that server instead.
    /// </summary>
    /// <param name="changesSave">Whether the save keeps what happens in the run. Otherwise the run has a copy of it.</param>
    public Run NewRun(bool changesSave = false)
    {
        var copy = changesSave ? null : CopyOfSave();
        var run = new Run(new() { Seed = Int("seed", 1), StartsAt = Now, Data = copy ?? DataFolder });
        if (copy != null) run.Set(copy);  // the run deletes it at its end
        using var here = run.Enter();
        run.WithServer();
        Foundation.ServerAddresses.Current.Server = Text("server", "");

        // With --days-built-in 3, the game must download the story from day 4 on.
        if (Has("days-built-in")) Online.OfflineContentReferenceContainer.Current.HideDaysAfter(Int("days-built-in", 3));
        return run;
    }

    /// <summary>Prepares the game, with the window size and the language that the command line asks for.</summary>
    /// <param name="usualSize">The window size without <c>--size</c>.</param>
    public void Prepare(Run run, string usualSize = "1920x1080")
    {
        run.Get<Screen>().Resize(SizeOr(usualSize));
        Game.Prepare(run);
        SetLanguage(run);
    }
}
