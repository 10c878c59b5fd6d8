using System.Numerics;
using Wemble.ContentBuilder.Sound;

namespace Wemble.ContentBuilder;

/// <summary>
/// Turns the lines of one scene, or of one half of a task, into the steps that the game plays. Meanwhile it keeps track of the scene: where
/// people stand, what the camera shows, and who spoke last.
/// </summary>
sealed partial class SceneWriter(Script script, ScriptTask task)
{
    /// <summary>The seconds from the moment when the game is asked to change a thing until the player sees the change.</summary>
    const float ShortestChangeDelay = .4f;

    static readonly string[] neverDelayed = ["picture", "pick", "give", "map", "point", "name"];
    static readonly string[] notDelayedInPreviewsAndStrolls = ["put", "walk", "turn", "show", "hide", "set", "puff"];
    static readonly string[] notInPreviews = ["picture", "pick", "point", "name"];
    static readonly string[] allowedInStrolls = ["walk", "bubble", "wait", "sound", "together"];

    readonly BuildContext context = script.Context;
    readonly List<StepDraft> steps = [];

    /// <summary>The step that is being written, the last of <see cref="steps"/>.</summary>
    StepDraft step = null!;

    /// <summary>When the last song ends, in seconds from the start of the scene.</summary>
    double songEnd;

    /// <summary>The number of the map on which the scene plays now.</summary>
    int mapNumber = Script.Town;

    /// <summary>
    /// The methods that write a line of the script, by the line's first word. They get the line, and its delay from the start of the step
    /// in seconds. <c>together</c> does nothing itself: it only groups the lines below it.
    /// </summary>
    Dictionary<string, Action<Line, float>> Commands => field ??= new()
    {
        ["together"] = (_, _) => { }, ["wait"] = Wait, ["sound"] = Sound, ["map"] = (line, _) => SwitchMap(line),
        ["camera"] = Glide, ["cut"] = Cut, ["zoom"] = Zoom, ["dark"] = Dark, ["picture"] = (line, _) => Picture(line),
        ["put"] = Put, ["walk"] = Walk, ["turn"] = Turn, ["act"] = Act,
        ["show"] = (line, delay) => ShowOrHideAll(line, delay, shows: true),
        ["hide"] = (line, delay) => ShowOrHideAll(line, delay, shows: false),
        ["set"] = SetLook, ["pick"] = (line, _) => Pick(line), ["give"] = (line, _) => Give(line), ["puff"] = Puff,
        ["bubble"] = Bubble, ["point"] = (line, _) => Point(line), ["name"] = (line, _) => AskName(line),
    };

    /// <summary>Writes the steps that stand below this line.</summary>
    public List<StepDraft> Write(Line head)
    {
        if (head.Children.Count == 0)
        {
            AddMistake(head, "nothing happens here: write its steps below it");
            return [];
        }
        int firstMap = FindFirstMap(head) ?? Script.Town;
        mapNumber = firstMap;
        if (task.Kind == TaskKind.Stroll)
        {
            // A stroll begins at the person's home.
            var stroller = script.PersonOf(task);
            if (stroller.Home != null) currentPlaces[stroller.Element] = stroller.Home.Value;
        }
        foreach (var line in head.Children) WriteStep(line);

        // The first step takes the player to the map of the scene, unless it has a "map" command itself.
        bool needsMapSwitch = task.Kind != TaskKind.Stroll && !steps[0].HasPart("map");
        if (needsMapSwitch) steps[0].Set(("MapSwitch", true), ("MapId", firstMap));
        CheckEnd();
        if (!task.IsPreviewOrStroll) SendHome();  // after a preview or a stroll, the game itself puts people back
        // Each step hides the bursts of particles of the step before. So if the last one has some, an empty step follows it.
        if (burstsToHide.Count > 0) AddStep(step.Line);
        return steps;
    }

    /// <returns>The map of the first place, or of the first <c>map</c> command, in this line or below it. Null without either.</returns>
    int? FindFirstMap(Line line)
    {
        if (line.Word(0) == "map") return line.Word(1) == "lakeside" ? Script.Lakeside : Script.Town;
        var mapsOfWords = line.Words.Skip(1).Select(word => script.FindPlace(word)?.Map);
        return mapsOfWords.Concat(line.Children.Select(FindFirstMap)).FirstOrDefault(map => map != null);
    }

    void WriteStep(Line line)
    {
        AddStep(line);
        WriteLine(line, parentDelay: 0);
        EndStep();
    }

    /// <summary>Begins a new <see cref="step"/>. It hides the bursts of particles of the step before.</summary>
    void AddStep(Line line)
    {
        step = new(line) { IsTownHidden = darkThatStays != null, Shot = shot };
        steps.Add(step);
        foreach (var burst in burstsToHide) step.AddToList("CharacterElementHideList", burst.Name);
        burstsToHide.Clear();
    }

    /// <summary>Writes a line and the lines below it into the current step.</summary>
    /// <param name="parentDelay">When the line above begins, in seconds from the start of the step.</param>
    void WriteLine(Line line, float parentDelay)
    {
        string command = line.Word(0);
        float delay = parentDelay + SecondsOption(line, "after", 0);
        if (!line.CheckName(context, "step or person", command, Commands.Keys.Concat(script.Cast.Keys))) return;
        CheckAllowed(line, command, delay);
        // A line that begins with a person's name is spoken by them.
        var write = Commands.GetValueOrDefault(command, Say);
        write(line, delay);
        step.ExtendTo(delay);
        line.RejectUnknownOptions(context);
        // What stands below "dark" happens when the screen is black.
        float childDelay = command == "dark" ? delay + SecondsUntilBlack : delay;
        foreach (var child in line.Children) WriteLine(child, childDelay);
    }

    /// <summary>Reports a command that this kind of scene can't have, or can't have with a delay.</summary>
    void CheckAllowed(Line line, string command, float delay)
    {
        // The game ignores some delays in previews and strolls.
        bool isDelayIgnored = task.IsPreviewOrStroll && notDelayedInPreviewsAndStrolls.Contains(command);
        bool mustStartAtOnce = isDelayIgnored || neverDelayed.Contains(command);
        if (delay > 0 && mustStartAtOnce) AddMistake(line, $"'{command}' can't be delayed here: give it a step of its own");
        if (task.Kind == TaskKind.Stroll && !allowedInStrolls.Contains(command))
            AddMistake(line, "a stroll has only walk, bubble, wait and sound");
        // A line that begins with a person's name is speech, and speech waits for the player.
        if (task.Kind == TaskKind.Preview && (notInPreviews.Contains(command) || script.Cast.ContainsKey(command)))
            AddMistake(line, "a preview holds no picture and nothing that waits for the player");
    }

    /// <summary>
    /// Completes a step of the script when all its lines are written. Reports people and things that move twice in it, or move and are
    /// hidden.
    /// </summary>
    void EndStep()
    {
        step.Shot = shot;
        step.IsTownHidden |= shownPicture != null || darkThatStays != null;
        WriteDialoguePanel();
        foreach (var movements in step.Cues.Where(cue => cue.IsMovement).GroupBy(cue => cue.Element!))
        {
            string name = movements.Key.Name;
            if (movements.Count() > 1) AddMistake(movements.Last().Line, $"'{name}' moves twice in one step: give this a step of its own");
            var hiding = step.Cues.Find(cue => cue.Kind == CueKind.Hide && cue.Element == movements.Key);
            if (hiding != null) AddMistake(hiding.Line, $"'{name}' is hidden and moved in one step: hide them in the next");
        }
        StartIdleAnimations();
    }

    void CheckEnd()
    {
        if (shownPicture != null) AddMistake(shownPicture, "this picture never ends: write 'picture off'");
        if (darkThatStays != null && task.Kind != TaskKind.Finish)
            AddMistake(darkThatStays, "this dark stays for ever: only the day's last task may end in it");
        foreach (var cue in steps[..^1].SelectMany(earlier => earlier.Cues).Where(cue => cue.Kind == CueKind.AskName))
            AddMistake(cue.Line, "a name is asked for in the last step only");
    }

    void Wait(Line line, float delay) => HoldStep(delay + (float)line.ParseNumber(line.Word(1), context, 0, MaxSeconds));

    /// <summary>Makes the game wait at least this long before it plays the next step.</summary>
    void HoldStep(float seconds)
    {
        float before = (float?)step.Fields["StepDelay"] ?? 0;
        step.Set(("StepDelay", Math.Max(seconds, before)));
        step.ExtendTo(seconds);
    }

    /// <summary>Plays a sound or a song. With the word <c>hush</c>, the town's music is silent for as long as the sound lasts.</summary>
    void Sound(Line line, float delay)
    {
        bool mutesMusic = TakeFlag(line, "hush");
        string name = line.Word(1);
        if (!TryAddPart(line, "sound")) return;  // each step can have only one sound
        if (!line.CheckName(context, "sound", name, script.Sounds)) return;
        step.Set(("HasAudio", true), ("Audio", name), ("audioDelay", delay));

        bool isSong = script.Songs.TryGetValue(name, out double songSeconds);
        if (isSong)
        {
            CheckSong(line, delay, songSeconds);
            if (mutesMusic) AddMistake(line, "a song hushes the music by itself: leave hush out");
        }
        else if (mutesMusic)
        {
            float silentSeconds = (float)AudioStep.SecondsOf(script.SoundLines[name], context);
            step.Set(("hasMuteMetaMusic", true), ("audioDuration", silentSeconds));
        }
    }

    /// <summary>Reports a song that begins before the last one has ended.</summary>
    void CheckSong(Line line, float delay, double seconds)
    {
        double start = steps[..^1].Sum(earlier => earlier.Seconds) + delay;
        if (start < songEnd)
            AddMistake(line, $"the song before it goes on for {songEnd - start:0.#} seconds: let more happen between them");
        songEnd = start + seconds;
    }

    void SwitchMap(Line line)
    {
        bool opensMap = TakeFlag(line, "opens");  // "opens" lets the player visit the map from now on
        if (!TryAddPart(line, "map")) return;
        if (!CheckArgumentCount(line, 1, example: "map lakeside")) return;
        mapNumber = ReadMap(line, line.Word(1), context);
        shot = null;  // the scene hasn't moved the camera on the new map yet
        step.Set(("MapSwitch", true), ("MapId", mapNumber), ("SwitchScenarioMap", opensMap));
    }

    /// <returns>The number of the map with this name. A wrong name is reported as a mistake.</returns>
    public static int ReadMap(Line line, string name, BuildContext context) =>
        line.CheckName(context, "map", name, ["town", "lakeside"]) && name == "lakeside" ? Script.Lakeside : Script.Town;

    void AddMistake(Line line, string message) => line.AddMistake(context, message);

    /// <summary>Notes that the step has a part of this kind, like a camera move. A second one is reported as a mistake.</summary>
    bool TryAddPart(Line line, string kind)
    {
        if (step.AddPart(kind)) return true;
        AddMistake(line, $"a step has one {kind} only: give this a step of its own");
        return false;
    }

    /// <summary>Tells whether the line contains the word, and removes it. The other words then stand at fixed positions.</summary>
    static bool TakeFlag(Line line, string word) => line.Words.Remove(word);

    /// <param name="count">How many words must follow the command.</param>
    bool CheckArgumentCount(Line line, int count, string example)
    {
        if (line.Words.Count == count + 1) return true;
        AddMistake(line, $"write it like '{example}'");
        return false;
    }

    float SecondsOption(Line line, string name, float otherwise) => (float)line.NumberOption(name, context, otherwise, min: 0, MaxSeconds);

    /// <summary>The longest time that a line may ask for. Players must wait for a scene to end, but not for a stroll.</summary>
    float MaxSeconds => task.Kind == TaskKind.Stroll ? 120 : 30;

    /// <returns>Null if there is no such place. That is reported as a mistake.</returns>
    Vector3? FindPlace(Line line, string name)
    {
        var place = script.RequirePlace(line, name);
        if (place == null) return null;
        if (place.Value.Map != mapNumber) AddMistake(line, $"'{name}' lies on the other map: go there with 'map'");
        return place.Value.Tile;
    }

    /// <returns>The person or the thing with this name, or all things if several share it.</returns>
    IReadOnlyList<MapElement> FindElements(Line line, string name)
    {
        if (script.Cast.TryGetValue(name, out var person)) return [person.ElementOn(mapNumber, script)];
        var things = script.Maps.Named(name);
        if (things.Count == 0)
        {
            var knownNames = script.Maps.Elements.Select(element => element.Name);
            AddMistake(line, $"there is nobody and nothing called '{name}'{Spelling.Suggest(name, knownNames)}");
        }
        return things;
    }

    /// <returns>Null if there isn't exactly one person or thing with this name. That is reported as a mistake.</returns>
    MapElement? FindElement(Line line, string name)
    {
        var found = FindElements(line, name);
        if (found.Count > 1) AddMistake(line, $"there are {found.Count} called '{name}': say which, '{found[0].Name}'");
        return found.Count == 1 ? found[0] : null;
    }

    /// <summary>Finds an animation of a puppet. Capital letters don't matter.</summary>
    /// <param name="kind">What the message calls the animation if there is none of this name.</param>
    (string Name, float Seconds)? FindAnimation(Line line, string puppet, string name, string kind = "animation")
    {
        var animations = script.Art.AnimationsOf(puppet) ?? [];
        foreach (var animation in animations)
        {
            if (animation.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) return animation;
        }
        var knownNames = animations.Select(animation => animation.Name.ToLowerInvariant());
        AddMistake(line, $"'{puppet}' has no {kind} '{name}'{Spelling.Suggest(name, knownNames)}");
        return null;
    }
}
