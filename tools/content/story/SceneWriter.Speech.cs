using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// The panel, bubbles, lessons and names.
sealed partial class SceneWriter
{
    // In letters, with a name of full length: three rows of the panel, two of a bubble.
    const int LongestLine = 105, LongestBubble = 52, LongestName = 12;
    const string Heroine = "toranj";

    static readonly string[] names = ["$Cat", "$User"];

    readonly PanelSide left = new("Left"), right = new("Right");

    static float ReadingSeconds(Term term) => Math.Max(2, MathF.Round(.9f + Math.Max(term.Persian.Length, term.English.Length) * .055f, 1));

    (string Key, Term Term)? Words(Line line, int firstWord, int longest)
    {
        if (script.Terms.Read(line, firstWord, task.Id, script) is not var (key, term)) return null;
        string[] spoken = [.. names.Where(term.English.Contains)];
        if (Math.Max(term.Persian.Length, term.English.Length) + spoken.Sum(name => LongestName - name.Length) > longest)
            Wrong(line, $"more than {longest} letters don't fit: make two lines of it");
        beat.Cues.AddRange(spoken.Select(name => new Cue(line, CueKind.Words, null) { Name = name }));
        return (key, term);
    }

    Person? Somebody(Line line, string option) =>
        line.Option(option) is { } name && line.CheckName(context, "person", name, script.Cast.Keys) ? script.Cast[name] : null;

    string Mood(Line line, Person? who, string? mood) => who == null || mood == null ? "" : Animation(line, who.Puppet, mood, "mood")?.Name ?? "";

    public static bool HasMood(Line speech) => speech.Words.Count == (speech.Options.ContainsKey("term") ? 2 : 4);
    public static string SideOf(Line speech) => speech.Option("side") ?? (speech.Word(0) == Heroine ? "left" : "right");

    void Say(Line line, float at)
    {
        var speaker = script.Cast[line.Word(0)];
        bool hasMood = HasMood(line);
        string side = SideOf(line);
        var (own, other) = line.CheckName(context, "side", side, ["left", "right"]) && side == "left" ? (left, right) : (right, left);
        var (companion, listener, beside) = (Somebody(line, "with"), Somebody(line, "to"), Somebody(line, "beside"));
        string? hears = line.Option("hears");
        bool ends = line.Option("then") == "off";
        if (Words(line, hasMood ? 2 : 1, LongestLine) is not { } words || !Once(line, $"line on the {side}")) return;

        own.Speak(speaker, companion, Mood(line, speaker, hasMood ? line.Word(1) : null), words.Key);
        if (beat.Take("line"))
        {
            listener ??= other.Last == speaker || other.Last == companion ? null : other.Last;
            other.Listen(listener, beside, Mood(line, listener, hears));
        }
        if (ends) EndPicture(line);
        beat.Set(("HasMapDialog", true), ("DialogId", task.Id * 100 + beats.Count), ("DialogTextDelay", at));
        beat.LastsTo(at + ReadingSeconds(words.Term));
    }

    void EndLine()
    {
        if (!beat.Has("line")) return;
        left.WriteTo(beat);
        right.WriteTo(beat);
        if (beat.Has(ClosesPanel)) Wrong(beat.Line, "a change of a thing closes the panel: give it a step of its own");
    }

    void Bubble(Line line, float at)
    {
        float time = Seconds(line, "time", 0);
        if (Element(line, line.Word(1)) is not { } who || Words(line, 2, LongestBubble) is not { } words) return;
        who.Speaks = true;
        float seconds = time > 0 ? time : ReadingSeconds(words.Term);
        beat.Add("CharacterInGameDialogInfo", new JsonObject { ["bubbleDialogConfig"] = who.Name, ["text"] = words.Key, ["duration"] = seconds, ["delay"] = at });
        beat.Cues.Add(new(line, CueKind.Bubble, who, at));
        beat.LastsTo(at + seconds);
    }

    void Point(Line line, float at)
    {
        bool hasArrow = Flag(line, "arrow");
        string? key = line.Option("key");
        if (key == null) Wrong(line, "say under which key it is stored that the player has done it: key=NAME");
        if (Element(line, line.Word(1)) is not { } thing || Words(line, 2, LongestLine) is not { } words) return;
        if ((staysDark ?? picture) != null) Wrong(line, "nobody can tap it in the dark or under a picture: end that first");
        if (thing.Map != map) Wrong(line, $"'{thing.Name}' belongs to the other map");
        thing.IsPointedAt = true;
        var lesson = new JsonObject { ["customPrefKey"] = key, ["mapElementConfig"] = thing.Name, ["tutorialText"] = words.Key, ["hasArrow"] = hasArrow };
        beat.Set(("hasTutorialForMapElement", true), ("mapElementTutorialInfo", lesson));
        beat.Cues.Add(new(line, CueKind.Act, thing, at));  // who waits for a tap on it must see it
        beat.LastsTo(ReadingSeconds(words.Term));
    }

    void AskName(Line line, float at)
    {
        if (!line.CheckName(context, "name to ask for", line.Word(1), ["cat", "player"])) return;
        bool isCat = line.Word(1) == "cat";
        beat.Set((isCat ? "hasForcedCatNameInput" : "hasForcedUserNameInput", true));
        beat.Cues.Add(new(line, CueKind.Name, null) { Name = isCat ? "$Cat" : "$User" });
    }
}
