using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Reads and checks the story (content/story/README.md), and writes its days, scenes and strolls. It stands between the plans and the map.</summary>
sealed class ScriptStep : IBuildStep
{
    public void Build(BuildContext context)
    {
        int before = context.Mistakes.Count;
        var script = new Script(context);
        if (script.Map.Plans.Count == 0) return;
        new ScriptReader(script).Read([.. context.Files("story", "*.story").SelectMany(file => Line.Read(file, context.Read(file), context))]);
        DayChecks.Check(script);
        foreach (var stroll in script.Strolls) WriteStroll(stroll, script);
        foreach (var task in script.Tasks.Concat(script.Scenes)) WriteSteps(task, script);
        if (context.Mistakes.Count > before) return;
        Rehearse(script);
        Save(script);
    }

    /// <summary>PERF: half of the content's build. What went well is played again only when something changed that it looks at.</summary>
    static void Rehearse(Script script)
    {
        var context = script.Context;
        string builder = typeof(Rehearsal).Assembly.ManifestModule.ModuleVersionId.ToString();
        string[] files = [.. context.Files("story", "*.story"), .. context.Files("town", "*.*"), .. context.Files("pictures", "*.svg"), .. context.Files("puppets", "*.*")];
        context.GetCachedFile("rehearsals", [builder, .. files, .. files.Select(context.Read)], () =>
        {
            int before = context.Mistakes.Count;
            new Rehearsal(script).PlayAll();
            return context.Mistakes.Count > before ? null : [];
        });
    }

    static void WriteSteps(ScriptTask task, Script script)
    {
        if (task.HasHalves && task.Line.Children.Select(line => line.Word(0)).ToList() is not ["half", "half"])
            task.Line.AddMistake(script.Context, "a task in halves has two 'half' lines, with its steps below them");
        else foreach (var head in task.HasHalves ? task.Line.Children : [task.Line]) task.Halves.Add(new SceneWriter(script, task).Write(head));
    }

    static void WriteStroll(ScriptTask stroll, Script script)
    {
        WriteSteps(stroll, script);
        var person = script.Cast[stroll.Name];
        var cues = stroll.Halves[0].SelectMany(beat => beat.Cues).ToList();
        if (cues.Find(cue => cue.Element != null && cue.Element != person.Element) is { } other) other.Line.AddMistake(script.Context, $"this stroll is {person.Name}'s alone");
        if (cues.FindAll(cue => cue.Moves) is not [var first, ..] walks) return;
        if (first.From != person.Home || walks[^1].To != person.Home) stroll.Line.AddMistake(script.Context, "a stroll that walks begins and ends at the person's home");
        int day = script.Tasks.LastOrDefault(task => stroll.After.Contains(task.Id))?.Day!.Number ?? 1;
        person.SettlesOnDay = Math.Min(person.SettlesOnDay, day);
    }

    static void Save(Script script)
    {
        foreach (var day in script.Days) Write(PathOf(day), DayOf(day));
        foreach (var scene in script.Scenes) Write($"story/scenes/{scene.Id}", TaskOf(scene));
        var days = script.Days.Select(day => new JsonObject { ["key"] = $"Day{day.Number}", ["DayModel"] = PathOf(day) });
        Write("story/map_day_repository", new JsonObject { ["days"] = List(days) });
        Write("story/strolls", List(script.Strolls.GroupBy(stroll => script.Cast[stroll.Name]).Select(strolls => new JsonObject
        {
            ["charactersEnum"] = strolls.Key.Code, ["Element"] = strolls.Key.Element.Name, ["taskModels"] = List(strolls.Select(TaskOf)),
        })));
        Write("story/cast", List(script.Cast.Values.Select(person => new JsonObject
        {
            ["CharactersEnum"] = person.Code, ["Element"] = person.Name, ["DefaultMoveSpeed"] = person.Element.Pace, ["DefaultAnimationSpeed"] = person.Element.WalkRate,
            ["CharacterAnimations"] = List((script.Shelf.AnimationsOf(person.Puppet) ?? []).Select(animation => (JsonNode)animation.Name)),
        })));
        script.Context.Write("story/seconds.txt", Encoding.UTF8.GetBytes(string.Concat(script.Tasks.Concat(script.Scenes).Select(SecondsOf))));

        void Write(string path, JsonNode node) => script.Context.Write($"{path}.json", Encoding.UTF8.GetBytes(node.ToJsonString()));
    }

    static string PathOf(ScriptDay day) => $"story/days/day-{day.Number:00}";
    static JsonArray List(IEnumerable<JsonNode> items) => [.. items];

    static string SecondsOf(ScriptTask task) =>
        $"{task.Id} {string.Join(" + ", task.Halves.Select(half => $"{half.Sum(beat => beat.Seconds):0}"))} s  {task.Name}\n";

    static JsonObject DayOf(ScriptDay day) => new()
    {
        ["Name"] = day.Line.Word(2), ["DayNumber"] = day.Number, ["Tasks"] = List(day.Tasks.Select(TaskOf)), ["RewardProgressDatas"] = day.Rewards,
        ["AreaEntities"] = List(day.Areas.Select(area => (JsonNode)MapElements.MainOf(area))),
    };

    static JsonObject TaskOf(ScriptTask task) => new()
    {
        ["Id"] = task.Id, ["TaskName"] = task.Name, ["TaskIcon"] = task.Icon, ["TaskTitle"] = task.Title, ["TaskStarCount"] = task.Stars,
        ["IsStartTask"] = task.Kind == TaskKind.Start, ["IsDayFinishTask"] = task.Kind == TaskKind.Finish, ["IsTwoStepTask"] = task.HasHalves,
        ["PreRequairdModel"] = List(task.After.Select(id => (JsonNode)id)),
        ["TaskStep"] = List(task.Halves[0].Select(beat => beat.Fields)),
        ["TaskStep2"] = List(task.Halves.Skip(1).SelectMany(half => half).Select(beat => beat.Fields)),
    };
}
