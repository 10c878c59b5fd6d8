using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads and checks the story (see content/story/README.md), and writes its days, scenes and strolls. It runs after the maps' plans are
/// read, because scenes name the things on them, and before the <see cref="MapStep"/>, because scenes add things to the maps.
/// </summary>
sealed class ScriptStep : IBuildStep
{
    public void Build(BuildContext context)
    {
        int mistakesBefore = context.Mistakes.Count;
        var script = new Script(context);
        if (script.Maps.Plans.Count == 0) return;  // some tests build content without maps and story
        var lines = context.Files("story", "*.story").SelectMany(file => Line.Read(file, context.Read(file), context));
        new ScriptReader(script).Read([.. lines]);
        DayChecks.Check(script);
        // Strolls come first: they decide which people must go home at the end of a scene.
        foreach (var stroll in script.Strolls) WriteStroll(stroll, script);
        foreach (var task in script.Tasks.Concat(script.Scenes)) WriteSteps(task, script);
        if (context.Mistakes.Count > mistakesBefore) return;
        Rehearse(script);
        Save(script);
    }

    /// <summary>
    /// Reports what would look wrong when the story is played: see <see cref="Rehearsal"/>. PERF: This takes half of the time of a content
    /// build. After a rehearsal without mistakes, it is only repeated when a file that it depends on has changed.
    /// </summary>
    static void Rehearse(Script script)
    {
        var context = script.Context;
        string builderVersion = typeof(Rehearsal).Assembly.ManifestModule.ModuleVersionId.ToString();
        string[] files =
        [
            .. context.Files("story", "*.*"), .. context.Files("town", "*.*"),
            .. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.*"),
        ];
        context.GetCachedFile("rehearsals", [builderVersion, .. files, .. files.Select(context.Read)], () =>
        {
            int mistakesBefore = context.Mistakes.Count;
            new Rehearsal(script).PlayAll();
            // Without mistakes, an empty file is cached. While it exists, the rehearsal isn't repeated.
            return context.Mistakes.Count > mistakesBefore ? null : [];
        });
    }

    /// <summary>
    /// Writes the steps of a task, scene or stroll. Some tasks have two halves, which the player plays and pays one after the other.
    /// </summary>
    static void WriteSteps(ScriptTask task, Script script)
    {
        if (!task.HasHalves)
        {
            task.Parts.Add(new SceneWriter(script, task).Write(task.Line));  // the whole task is one part
            return;
        }
        var halves = task.Line.Children;
        if (halves.Select(line => line.Word(0)).ToList() is not ["half", "half"])
        {
            task.Line.AddMistake(script.Context, "a task in halves has two 'half' lines, with its steps below them");
            return;
        }
        foreach (var half in halves) task.Parts.Add(new SceneWriter(script, task).Write(half));
    }

    /// <summary>
    /// Writes and checks a stroll: what one person does between the scenes. Some only say something, others walk through the town.
    /// </summary>
    static void WriteStroll(ScriptTask stroll, Script script)
    {
        WriteSteps(stroll, script);
        var person = script.PersonOf(stroll);
        var cues = stroll.AllSteps.SelectMany(step => step.Cues).ToList();
        var cueOfOther = cues.Find(cue => cue.Element != null && cue.Element != person.Element);
        if (cueOfOther != null) cueOfOther.Line.AddMistake(script.Context, $"this stroll is {person.Name}'s alone");

        var movements = cues.FindAll(cue => cue.IsMovement);
        if (movements.Count == 0) return;
        if (movements[0].From != person.Home || movements[^1].To != person.Home)
            stroll.Line.AddMistake(script.Context, "a stroll that walks begins and ends at the person's home");
        // From this day on, each scene ends by sending the person home, so that the walk can begin there.
        person.FirstDayWithWalks = Math.Min(person.FirstDayWithWalks, FirstDayOf(stroll, script));
    }

    /// <summary>The first day on which the stroll can take place: the day of the last task that it waits for.</summary>
    static int FirstDayOf(ScriptTask stroll, Script script)
    {
        var lastTaskBefore = script.Tasks.LastOrDefault(task => stroll.After.Contains(task.Id));
        return lastTaskBefore == null ? 1 : lastTaskBefore.Day!.Number;
    }

    static void Save(Script script)
    {
        foreach (var day in script.Days) Write(PathOf(day), ToJson(day));
        foreach (var scene in script.Scenes) Write($"story/scenes/{scene.Id}", ToJson(scene));
        var days = script.Days.Select(day => new JsonObject { ["key"] = $"Day{day.Number}", ["DayModel"] = PathOf(day) });
        Write("story/map_day_repository", new JsonObject { ["days"] = ToArray(days) });
        var strollsByPerson = script.Strolls.GroupBy(script.PersonOf, (person, strolls) => new JsonObject
        {
            ["charactersEnum"] = person.Code,
            ["Element"] = person.Name,
            ["taskModels"] = ToArray(strolls.Select(ToJson)),
        });
        Write("story/strolls", ToArray(strollsByPerson));
        var cast = script.Cast.Values.Select(person => ToJson(person, script));
        Write("story/cast", ToArray(cast));

        // Only for people who write the story: how long each task lasts.
        string durations = string.Concat(script.Tasks.Concat(script.Scenes).Select(DescribeDuration));
        script.Context.Write("story/seconds.txt", Encoding.UTF8.GetBytes(durations));

        void Write(string path, JsonNode node) => script.Context.Write($"{path}.json", Encoding.UTF8.GetBytes(node.ToJsonString()));
    }

    static string PathOf(ScriptDay day) => $"story/days/day-{day.Number:00}";
    static JsonArray ToArray(IEnumerable<JsonNode> items) => [.. items];

    static string DescribeDuration(ScriptTask task)
    {
        var secondsOfParts = task.Parts.Select(part => $"{part.Sum(step => step.Seconds):0}");
        return $"{task.Id} {string.Join(" + ", secondsOfParts)} s  {task.Name}\n";
    }

    static JsonObject ToJson(Person person, Script script)
    {
        var animations = script.Art.AnimationsOf(person.Puppet) ?? [];
        var animationNames = animations.Select(animation => (JsonNode)animation.Name);
        return new()
        {
            ["CharactersEnum"] = person.Code,
            ["Element"] = person.Name,
            ["DefaultMoveSpeed"] = person.Element.Pace,
            ["DefaultAnimationSpeed"] = person.Element.WalkRate,
            ["CharacterAnimations"] = ToArray(animationNames),
        };
    }

    static JsonObject ToJson(ScriptDay day) => new()
    {
        ["Name"] = day.Line.Word(2),
        ["DayNumber"] = day.Number,
        ["Tasks"] = ToArray(day.Tasks.Select(ToJson)),
        ["RewardProgressDatas"] = day.Rewards,
        ["AreaEntities"] = ToArray(day.Areas.Select(area => (JsonNode)MapElements.PlaceholderName(area))),
    };

    static JsonObject ToJson(ScriptTask task) => new()
    {
        ["Id"] = task.Id,
        ["TaskName"] = task.Name,
        ["TaskIcon"] = task.Icon,
        ["TaskTitle"] = task.TitleKey,
        ["TaskStarCount"] = task.Stars,
        ["IsStartTask"] = task.Kind == TaskKind.Start,
        ["IsDayFinishTask"] = task.Kind == TaskKind.Finish,
        ["IsTwoStepTask"] = task.HasHalves,
        ["PreRequairdModel"] = ToArray(task.After.Select(id => (JsonNode)id)),  // the game spells it so
        ["TaskStep"] = ToArray(task.Parts[0].Select(step => step.Fields)),
        ["TaskStep2"] = ToArray(task.Parts.Skip(1).SelectMany(part => part).Select(step => step.Fields)),
    };
}
