using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads the top lines of the story's files, which describe marks, props, days, tasks, scenes and strolls. <see cref="SceneWriter"/> reads
/// the steps below them.
/// </summary>
sealed class ScriptReader(Script script)
{
    const int FirstSceneId = 20000, FirstStrollId = 30000, MaxReward = 10_000, MaxTaskStars = 20;

    static readonly string[] kindsOfLines = ["day", "task", "scene", "stroll", "marks", "prop"];
    static readonly string[] rewardNames =
    [
        "Coin", "Trowel", "Rake", "WaterPipe", "Rocket", "Bomb", "Pinwheel",
        "InfiniteHeart", "InfiniteRocket", "InfiniteBomb", "InfinitePinwheel", "Star",
    ];

    readonly BuildContext context = script.Context;
    readonly HashSet<int> usedIds = [];

    /// <summary>Reads the lines of all files. Marks, people and props come first, because every file may use those of the others.</summary>
    public void Read(List<Line> lines)
    {
        lines = lines.FindAll(line => line.CheckName(context, kind: "head", line.Word(0), kindsOfLines));  // reports all other lines
        foreach (var line in lines.Where(line => line.Word(0) == "marks")) ReadMarks(line);
        Person.ReadAll(script);  // people have a file of their own, cast.txt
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

    /// <summary>Reads marks: places with names, which the lines of scenes use.</summary>
    void ReadMarks(Line head)
    {
        int map = SceneWriter.ReadMap(head, head.Option("map") ?? "town", context);
        foreach (var line in head.Children)
        {
            string name = line.Word(0);
            float[] numbers = Numbers.ParseList(line.Word(1)) ?? [];
            bool isMark = line.Words.Count == 2 && numbers.Length is 2 or 3;
            if (!isMark)
            {
                line.AddMistake(context, "write the mark's name, then x,y or x,y,height");
            }
            else
            {
                var tile = new Vector3(numbers[0], numbers[1], numbers.ElementAtOrDefault(2));
                if (!script.Marks.TryAdd(name, new(map, tile))) line.AddMistake(context, $"the mark '{name}' is there twice: rename one");
            }
            line.RejectUnknownOptions(context);
        }
    }

    /// <summary>Reads a prop: a thing that isn't part of the map's plan, and that only scenes show.</summary>
    void ReadProp(Line line)
    {
        string name = line.Word(1), file = line.Word(2);
        var requiredPlace = script.RequirePlace(line, line.Option("at") ?? "");
        var place = requiredPlace ?? new(Script.Town, Vector3.Zero);  // null has been reported as a mistake, and any place will do then
        bool isPuppet = script.Art.Puppets.Contains(file);
        var flags = ReadFlags(line, firstWord: 3, "prize", "flip", "ground", "air");
        var prop = script.Maps.Add(new(name, place.Map, line.File, line.Number)
        {
            IsPrize = flags.Contains("prize"), Pace = (float)line.NumberOption("pace", context, otherwise: 0, min: 0, max: 20),
        });
        var layer = PlanLayer.Standing;
        if (flags.Contains("ground")) layer = PlanLayer.Ground;
        else if (flags.Contains("air")) layer = PlanLayer.Air;
        var plainLook = new ElementLook("plain", isPuppet ? LookKind.Puppet : LookKind.Picture, file, place.Tile)
        {
            Scale = (float)line.NumberOption("size", context, otherwise: 1, min: .05, max: 20),
            Depth = (float)line.NumberOption("depth", context, otherwise: 0),
            Flip = flags.Contains("flip"),
            Layer = layer,
        };
        prop.Looks.Add(plainLook);
        // A puppet's looks are its skins. A picture's looks are other pictures.
        foreach (string look in line.Option("looks")?.Split(',') ?? [])
        {
            var otherLook = isPuppet ? plainLook with { Skin = look } : plainLook with { File = look };
            prop.Looks.Add(otherLook with { Name = look });
        }
    }

    void ReadDay(Line line)
    {
        // Areas stay open on all later days.
        int[] areasBefore = script.Days.LastOrDefault()?.Areas ?? [];
        int[] areas = [.. areasBefore, .. IntListOption(line, "areas")];
        int number = ParseInt(line, line.Word(1));
        int stars = ParseInt(line, line.Option("stars") ?? "0");
        var day = new ScriptDay(line, number, stars, areas);
        script.Days.Add(day);
        foreach (int area in areas)
        {
            if (script.Maps.Find(MapElements.PlaceholderName(area)) == null) line.AddMistake(context, $"there is no area {area}");
        }
        ReadRewards(line, day);
    }

    /// <summary>Reads the rewards of a day. Each is given when the player has finished a certain percentage of the day.</summary>
    void ReadRewards(Line line, ScriptDay day)
    {
        int lastPercent = 0;
        foreach (var reward in line.Children)
        {
            bool isReward = reward.CheckName(context, kind: "line of a day", reward.Word(0), known: ["reward"]);
            if (!isReward) continue;  // CheckName has reported the line as a mistake
            int percent = ParseInt(reward, reward.Word(1));
            if (percent <= lastPercent || percent > 100) reward.AddMistake(context, "rewards must rise, up to 100");
            lastPercent = percent;
            var items = new JsonArray();
            foreach (var (item, amount) in reward.Options)
            {
                if (reward.CheckName(context, "reward", item, rewardNames))
                    items.Add(new JsonObject { ["t"] = item, ["v"] = ParseInt(reward, amount, min: 1, MaxReward) });
            }
            int pictureIndex = day.Rewards.Count;  // each reward of a day has its own picture
            day.Rewards.Add(new JsonObject { ["p"] = percent, ["is"] = pictureIndex, ["reward"] = items });
        }
        if (lastPercent < 100) line.AddMistake(context, "the day's last reward must stand at 100");
    }

    void ReadTask(Line line)
    {
        var day = script.Days.LastOrDefault();
        if (day == null || day.Line.File != line.File)
        {
            line.AddMistake(context, "a task belongs to a day: write 'day' above it, or make it a 'scene'");
            return;
        }
        var flags = TakeFlags(line, "start", "finish", "halves");
        var kind = TaskKind.Task;
        if (flags.Contains("start")) kind = TaskKind.Start;
        else if (flags.Contains("finish")) kind = TaskKind.Finish;
        var after = IntListOption(line, "after");
        if (kind == TaskKind.Finish)
        {
            // The last task always comes after all ordinary ones.
            var ordinaryTasks = day.Tasks.Where(task => task.Kind == TaskKind.Task);
            after = [.. after.Union(ordinaryTasks.Select(task => task.Id))];
        }
        day.Tasks.Add(ReadTitledTask(line, kind) with
        {
            Day = day,
            Stars = ParseInt(line, line.Option("stars") ?? "0", 0, MaxTaskStars),
            After = after,
            HasHalves = flags.Contains("halves"),
        });
    }

    void ReadScene(Line line)
    {
        bool isPreview = TakeFlags(line, "preview").Count > 0;
        var scene = ReadTitledTask(line, isPreview ? TaskKind.Preview : TaskKind.Scene);
        if (scene.Id is < FirstSceneId or >= FirstStrollId)
            line.AddMistake(context, $"a scene's id lies from {FirstSceneId} to {FirstStrollId - 1}");
        script.Scenes.Add(scene);
    }

    void ReadStroll(Line line)
    {
        string person = line.Word(1);
        if (!line.CheckName(context, "person", person, script.Cast.Keys)) return;
        int id = FirstStrollId + script.Strolls.Count;
        script.Strolls.Add(new(line, id, TaskKind.Stroll) { Name = person, After = IntListOption(line, "after") });
    }

    /// <summary>Reads what tasks and scenes have in common: id, title and icon.</summary>
    ScriptTask ReadTitledTask(Line line, TaskKind kind)
    {
        int id = ParseInt(line, line.Word(1));
        if (!usedIds.Add(id)) line.AddMistake(context, $"the id {id} is there twice: give each task its own");
        var title = script.Terms.Read(line, firstWord: 2, id, script);
        return new(line, id, kind) { TitleKey = title?.Key ?? "", Name = title?.Term.English ?? "", Icon = ReadIcon(line) };
    }

    /// <summary>
    /// Reads the option <c>icon=</c>, which names a picture or a thing of the map. A thing is shown restored, in its first look.
    /// </summary>
    string ReadIcon(Line line)
    {
        string? name = line.Option("icon");
        if (name == null) return "";
        var things = script.Maps.Named(name);
        if (things.Count > 0)
        {
            var looks = things[0].Looks;
            var look = looks.Find(look => look.Name != PlanStep.Ruined) ?? looks[0];
            name = look.File;
        }
        if (!line.CheckName(context, "picture", name, script.Art.Pictures)) return "";
        return context.Shared<MapIcons>().Request(name);
    }

    /// <summary>Removes these words from the line, so that the other words stand at fixed positions.</summary>
    /// <returns>Those of the words that the line had.</returns>
    static List<string> TakeFlags(Line line, params string[] flags) => [.. flags.Where(line.Words.Remove)];

    /// <summary>The words from this index on. Words that aren't allowed are reported as mistakes.</summary>
    List<string> ReadFlags(Line line, int firstWord, params string[] allowed) =>
        [.. line.Words.Skip(firstWord).Where(word => line.CheckName(context, "option", word, allowed))];

    /// <summary>
    /// The value of an option that is a list of whole numbers with commas between them. Empty if the line doesn't have it.
    /// </summary>
    List<int> IntListOption(Line line, string name)
    {
        string[] words = line.Option(name)?.Split(',') ?? [];
        return [.. words.Select(word => ParseInt(line, word))];
    }

    int ParseInt(Line line, string text, int min = 0, int max = int.MaxValue)
    {
        if (!int.TryParse(text, out int number)) line.AddMistake(context, $"'{text}' is no whole number");
        else if (number < min || number > max) line.AddMistake(context, $"{number} can't be: write {min} to {max}");
        return number;
    }
}
