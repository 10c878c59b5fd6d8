using System.Numerics;
using Wemble.ContentBuilder.Sound;

namespace Wemble.ContentBuilder;

/// <summary>Turns the lines of one scene, or of one half, into steps. It keeps what the scene has said so far: who stands where, who spoke.</summary>
sealed partial class SceneWriter(Script script, ScriptTask task)
{
    // The game shows a change of a thing so long after it was asked for.
    const float ChangeSeconds = .4f;

    static readonly string[] notDelayed = ["picture", "pick", "give", "map", "point", "name"];
    static readonly string[] notDelayedBesidePlayer = ["put", "walk", "turn", "show", "hide", "set", "puff"];
    static readonly string[] notInPreviews = ["picture", "pick", "point", "name"];
    static readonly string[] inStrolls = ["walk", "bubble", "wait", "sound", "together"];

    readonly BuildContext context = script.Context;
    readonly List<Beat> beats = [];
    Beat beat = null!;
    double singsUntil;
    int map = Script.Town;

    /// <summary>Each is given its line and the second of its step at which it begins.</summary>
    Dictionary<string, Action<Line, float>> Verbs => field ??= new()
    {
        ["together"] = (_, _) => { }, ["wait"] = Wait, ["sound"] = Sound, ["map"] = SwitchMap,
        ["camera"] = Glide, ["cut"] = Cut, ["zoom"] = Zoom, ["dark"] = Dark, ["picture"] = Picture,
        ["put"] = Put, ["walk"] = Walk, ["turn"] = Turn, ["act"] = Act,
        ["show"] = (line, at) => ShowAll(line, at, true), ["hide"] = (line, at) => ShowAll(line, at, false),
        ["set"] = SetLook, ["pick"] = Pick, ["give"] = Give, ["puff"] = Puff,
        ["bubble"] = Bubble, ["point"] = Point, ["name"] = AskName,
    };

    public static int MapCalled(Line line, string name, BuildContext context) =>
        line.CheckName(context, "map", name, ["town", "lakeside"]) && name == "lakeside" ? Script.Lakeside : Script.Town;

    public List<Beat> Write(Line head)
    {
        if (head.Children.Count == 0)
        {
            Wrong(head, "nothing happens here: write its steps below it");
            return [];
        }
        int first = map = FirstMap(head) ?? Script.Town;
        if (task.Kind == TaskKind.Stroll && script.Cast[task.Name] is { Home: { } home } stroller) places[stroller.Element] = home;
        foreach (var line in head.Children)
        {
            Begin(line);
            Read(line, 0);
            End();
        }
        if (task.Kind != TaskKind.Stroll && !beats[0].Has("map")) beats[0].Set(("MapSwitch", true), ("MapId", first));
        CheckEnd();
        if (!task.IsReverted) SendHome();
        if (puffs.Count > 0) Begin(head.Children[^1]);
        return beats;
    }

    int? FirstMap(Line line)
    {
        if (line.Word(0) == "map") return line.Word(1) == "lakeside" ? Script.Lakeside : Script.Town;
        return line.Words.Skip(1).Select(word => script.FindPlace(word)?.Map).Concat(line.Children.Select(FirstMap)).FirstOrDefault(found => found != null);
    }

    void Begin(Line line)
    {
        beats.Add(beat = new(line) { IsCovered = staysDark != null, Shot = shot });
        foreach (var puff in puffs) beat.Add("CharacterElementHideList", puff.Name);
        puffs.Clear();
    }

    void Read(Line line, float start)
    {
        string verb = line.Word(0);
        float at = start + Seconds(line, "after", 0);
        if (!line.CheckName(context, "step or person", verb, Verbs.Keys.Concat(script.Cast.Keys))) return;
        CheckAllowed(line, verb, at);
        Verbs.GetValueOrDefault(verb, Say)(line, at);
        beat.LastsTo(at);
        line.RejectUnknownOptions(context);
        foreach (var below in line.Children) Read(below, verb == "dark" ? at + UntilBlack : at);
    }

    void CheckAllowed(Line line, string verb, float at)
    {
        if (at > 0 && (notDelayed.Contains(verb) || task.IsReverted && notDelayedBesidePlayer.Contains(verb)))
            Wrong(line, $"'{verb}' can't be delayed here: give it a step of its own");
        if (task.Kind == TaskKind.Stroll && !inStrolls.Contains(verb)) Wrong(line, "a stroll has only walk, bubble, wait and sound");
        if (task.Kind == TaskKind.Preview && (notInPreviews.Contains(verb) || script.Cast.ContainsKey(verb)))
            Wrong(line, "a preview holds no picture and nothing that waits for the player");
    }

    void End()
    {
        beat.Shot = shot;
        beat.IsCovered |= picture != null || staysDark != null;
        EndLine();
        foreach (var moves in beat.Cues.Where(cue => cue.Moves).GroupBy(cue => cue.Element!))
        {
            if (moves.Count() > 1) Wrong(moves.Last().Line, $"'{moves.Key.Name}' moves twice in one step: give this a step of its own");
            if (beat.Cues.Find(cue => cue.Kind == CueKind.Hide && cue.Element == moves.Key) is { } hidden)
                Wrong(hidden.Line, $"'{moves.Key.Name}' is hidden and moved in one step: hide them in the next");
        }
        WakeThosePut();
    }

    void CheckEnd()
    {
        if (picture != null) Wrong(picture, "this picture never ends: write 'picture off'");
        if (staysDark != null && task.Kind != TaskKind.Finish) Wrong(staysDark, "this dark stays for ever: only the day's last task may end in it");
        foreach (var cue in beats[..^1].SelectMany(earlier => earlier.Cues).Where(cue => cue.Kind == CueKind.Name))
            Wrong(cue.Line, "a name is asked for in the last step only");
    }

    void Wait(Line line, float at) => Hold(at + (float)line.ParseNumber(line.Word(1), context, 0, Longest));

    void Hold(float seconds)
    {
        beat.Set(("StepDelay", Math.Max(seconds, (float?)beat.Fields["StepDelay"] ?? 0)));
        beat.LastsTo(seconds);
    }

    void Sound(Line line, float at)
    {
        bool hushes = Flag(line, "hush");
        if (!Once(line, "sound") || !line.CheckName(context, "sound", line.Word(1), script.Sounds)) return;
        beat.Set(("HasAudio", true), ("Audio", line.Word(1)), ("audioDelay", at));
        if (script.Songs.TryGetValue(line.Word(1), out double seconds)) Sing(line, at, seconds, hushes);
        else if (hushes) beat.Set(("hasMuteMetaMusic", true), ("audioDuration", (float)AudioStep.SecondsOf(script.Noises[line.Word(1)], context)));
    }

    /// <summary>The game hushes the town's tune for a song, but two songs at once would still be a noise.</summary>
    void Sing(Line line, float at, double seconds, bool hushes)
    {
        double now = beats[..^1].Sum(earlier => earlier.Seconds) + at;
        if (hushes) Wrong(line, "a song hushes the music by itself: leave hush out");
        if (now < singsUntil) Wrong(line, $"the song before it goes on for {singsUntil - now:0.#} seconds: let more happen between them");
        singsUntil = now + seconds;
    }

    void SwitchMap(Line line, float at)
    {
        bool opens = Flag(line, "opens");
        if (!Once(line, "map") || !HasWords(line, 1, "map lakeside")) return;
        (map, shot) = (MapCalled(line, line.Word(1), context), null);
        beat.Set(("MapSwitch", true), ("MapId", map), ("SwitchScenarioMap", opens));
    }

    void Wrong(Line line, string message) => line.AddMistake(context, message);

    bool Once(Line line, string kind)
    {
        if (beat.Take(kind)) return true;
        Wrong(line, $"a step has one {kind} only: give this a step of its own");
        return false;
    }

    /// <summary>Takes the word out of the line, so that the others can be counted.</summary>
    static bool Flag(Line line, string word) => line.Words.Remove(word);

    bool HasWords(Line line, int count, string example)
    {
        if (line.Words.Count != count + 1) Wrong(line, $"write it like '{example}'");
        return line.Words.Count == count + 1;
    }

    float Seconds(Line line, string name, float otherwise) => (float)line.NumberOption(name, otherwise, context, 0, Longest);

    /// <summary>A player waits for a scene, and for no stroll.</summary>
    float Longest => task.Kind == TaskKind.Stroll ? 120 : 30;

    Vector3? Place(Line line, string name)
    {
        if (script.Place(line, name) is not { } spot) return null;
        if (spot.Map != map) Wrong(line, $"'{name}' lies on the other map: go there with 'map'");
        return spot.Tile;
    }

    /// <summary>A person, a thing, or all things of that name.</summary>
    IReadOnlyList<MapElement> Elements(Line line, string name)
    {
        if (script.Cast.TryGetValue(name, out var person)) return [person.On(map, script.Map)];
        var things = script.Map.Named(name);
        if (things.Count == 0) Wrong(line, $"there is nobody and nothing called '{name}'{Near.Offer(name, script.Map.All.Select(e => e.Name))}");
        return things;
    }

    MapElement? Element(Line line, string name)
    {
        var found = Elements(line, name);
        if (found.Count > 1) Wrong(line, $"there are {found.Count} called '{name}': say which, '{found[0].Name}'");
        return found.Count == 1 ? found[0] : null;
    }

    /// <summary>As the puppet spells it.</summary>
    (string Name, float Seconds)? Animation(Line line, string puppet, string name, string kind = "animation")
    {
        var all = script.Shelf.AnimationsOf(puppet) ?? [];
        foreach (var animation in all)
            if (animation.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) return animation;
        Wrong(line, $"'{puppet}' has no {kind} '{name}'{Near.Offer(name, all.Select(a => a.Name.ToLowerInvariant()))}");
        return null;
    }
}
