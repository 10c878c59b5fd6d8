using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Reads the heads of the story's files: marks, props, days, tasks, scenes and strolls.</summary>
sealed class ScriptReader(Script script)
{
    const int FirstScene = 20000, FirstStroll = 30000, LargestGift = 10_000, DearestTask = 20;

    static readonly string[] heads = ["day", "task", "scene", "stroll", "marks", "prop"];
    static readonly string[] stock =
    [
        "Coin", "Trowel", "Rake", "WaterPipe", "Rocket", "Bomb", "Pinwheel", "InfiniteHeart", "InfiniteRocket", "InfiniteBomb", "InfinitePinwheel", "Star",
    ];

    readonly BuildContext context = script.Context;
    readonly HashSet<int> ids = [];

    /// <summary>Names first: every file may use those of every other.</summary>
    public void Read(List<Line> lines)
    {
        lines = lines.FindAll(line => line.CheckName(context, "head", line.Word(0), heads));
        foreach (var line in lines.Where(line => line.Word(0) == "marks")) ReadMarks(line);
        Person.ReadAll(script);
        foreach (var line in lines.Where(line => line.Word(0) == "prop")) ReadProp(line);
        foreach (var line in lines)
        {
            switch (line.Word(0))
            {
                case "day": ReadDay(line); break;
                case "task": ReadTask(line); break;
                case "scene": ReadScene(line); break;
                case "stroll": ReadStroll(line); break;
            }
            line.RejectUnknownOptions(context);
        }
    }

    void ReadMarks(Line head)
    {
        int map = SceneWriter.MapCalled(head, head.Option("map") ?? "town", context);
        foreach (var line in head.Children)
        {
            float[] numbers = Numbers.List(line.Word(1)) ?? [];
            if (line.Words.Count != 2 || numbers.Length is not (2 or 3)) line.AddMistake(context, "write the mark's name, then x,y or x,y,height");
            else if (!script.Marks.TryAdd(line.Word(0), new(map, new(numbers[0], numbers[1], numbers.ElementAtOrDefault(2)))))
                line.AddMistake(context, $"the mark '{line.Word(0)}' is there twice: rename one");
            line.RejectUnknownOptions(context);
        }
    }

    void ReadProp(Line line)
    {
        string file = line.Word(2);
        var at = script.Place(line, line.Option("at") ?? "") ?? new(Script.Town, Vector3.Zero);
        bool isPuppet = script.Shelf.Puppets.Contains(file);
        var flags = Flags(line, 3, "prize", "flip", "ground", "air");
        var prop = script.Map.Add(new(line.Word(1), at.Map, line.File, line.Number)
        {
            IsPrize = flags.Contains("prize"), Pace = (float)line.NumberOption("pace", 0, context, 0, 20),
        });
        var plain = new ElementLook("plain", isPuppet ? LookKind.Puppet : LookKind.Picture, file, at.Tile)
        {
            Scale = (float)line.NumberOption("size", 1, context, .05, 20), Depth = (float)line.NumberOption("depth", 0, context), Flip = flags.Contains("flip"),
            Layer = flags.Contains("ground") ? PlanLayer.Ground : flags.Contains("air") ? PlanLayer.Air : PlanLayer.Standing,
        };
        prop.Looks.Add(plain);
        foreach (string look in line.Option("looks")?.Split(',') ?? [])
            prop.Looks.Add(isPuppet ? plain with { Name = look, Skin = look } : plain with { Name = look, File = look });
    }

    List<string> Flags(Line line, int firstWord, params string[] allowed) =>
        [.. line.Words.Skip(firstWord).Where(word => line.CheckName(context, "option", word, allowed))];

    int Whole(Line line, string text, int least = 0, int most = int.MaxValue)
    {
        if (!int.TryParse(text, out int number)) line.AddMistake(context, $"'{text}' is no whole number");
        else if (number < least || number > most) line.AddMistake(context, $"{number} can't be: write {least} to {most}");
        return number;
    }

    List<int> Wholes(Line line, string name) => [.. (line.Option(name)?.Split(',') ?? []).Select(text => Whole(line, text))];

    void ReadDay(Line line)
    {
        int[] areas = [.. script.Days.LastOrDefault()?.Areas ?? [], .. Wholes(line, "areas")];
        var day = new ScriptDay(line, Whole(line, line.Word(1)), Whole(line, line.Option("stars") ?? "0"), areas);
        script.Days.Add(day);
        foreach (int area in areas.Where(area => script.Map.Find(MapElements.MainOf(area)) == null)) line.AddMistake(context, $"there is no area {area}");
        int reached = 0;
        foreach (var reward in line.Children.Where(below => below.CheckName(context, "line of a day", below.Word(0), ["reward"])))
        {
            int percent = Whole(reward, reward.Word(1));
            if (percent <= reached || percent > 100) reward.AddMistake(context, "rewards must rise, up to 100");
            reached = percent;
            var items = reward.Options.Where(pair => reward.CheckName(context, "reward", pair.Key, stock))
                .Select(pair => new JsonObject { ["t"] = pair.Key, ["v"] = Whole(reward, pair.Value, 1, LargestGift) });
            day.Rewards.Add(new JsonObject { ["p"] = percent, ["is"] = day.Rewards.Count, ["reward"] = new JsonArray([.. items]) });
        }
        if (reached < 100) line.AddMistake(context, "the day's last reward must stand at 100");
    }

    void ReadTask(Line line)
    {
        if (script.Days.LastOrDefault() is not { } day || day.Line.File != line.File)
        {
            line.AddMistake(context, "a task belongs to a day: write 'day' above it, or make it a 'scene'");
            return;
        }
        var flags = TakeFlags(line, "start", "finish", "halves");
        var kind = flags.Contains("start") ? TaskKind.Start : flags.Contains("finish") ? TaskKind.Finish : TaskKind.Task;
        var after = Wholes(line, "after");
        if (kind == TaskKind.Finish) after = [.. after.Union(day.Tasks.Where(task => task.Kind == TaskKind.Task).Select(task => task.Id))];
        day.Tasks.Add(Titled(line, kind) with
        {
            Day = day, Stars = Whole(line, line.Option("stars") ?? "0", 0, DearestTask), After = after, HasHalves = flags.Contains("halves"),
        });
    }

    void ReadScene(Line line)
    {
        var scene = Titled(line, TakeFlags(line, "preview").Count > 0 ? TaskKind.Preview : TaskKind.Scene);
        if (scene.Id is < FirstScene or >= FirstStroll) line.AddMistake(context, $"a scene's id lies from {FirstScene} to {FirstStroll - 1}");
        script.Scenes.Add(scene);
    }

    void ReadStroll(Line line)
    {
        if (line.CheckName(context, "person", line.Word(1), script.Cast.Keys))
            script.Strolls.Add(new(line, FirstStroll + script.Strolls.Count, TaskKind.Stroll) { Name = line.Word(1), After = Wholes(line, "after") });
    }

    static List<string> TakeFlags(Line line, params string[] flags) => [.. flags.Where(line.Words.Remove)];

    ScriptTask Titled(Line line, TaskKind kind)
    {
        int id = Whole(line, line.Word(1));
        if (!ids.Add(id)) line.AddMistake(context, $"the id {id} is there twice: give each task its own");
        var title = script.Terms.Read(line, 2, id, script);
        return new(line, id, kind) { Title = title?.Key ?? "", Name = title?.Term.English ?? "", Icon = IconOf(line) };
    }

    /// <summary>A thing is shown mended, in the first of its looks.</summary>
    string IconOf(Line line)
    {
        if (line.Option("icon") is not { } name) return "";
        if (script.Map.Named(name) is [var thing, ..]) name = (thing.Looks.Find(look => look.Name != PlanStep.Ruined) ?? thing.Looks[0]).File;
        return line.CheckName(context, "picture", name, script.Shelf.Pictures) ? context.Shared<MapIcons>().Of(name) : "";
    }
}
