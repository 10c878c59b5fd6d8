using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Makes every level from the table, checks it and packs it. Tune the table, never a made level.</summary>
sealed class LevelStep : IBuildStep
{
    const string Table = "levels/levels.txt", Boards = "levels/boards.txt";

    public void Build(BuildContext context)
    {
        var shapes = ShapeBook.Read(Boards, context.Read(Boards), context);
        var plan = new JsonArray();
        var pools = new List<string>();
        int number = 0;
        foreach (var line in Line.Read(Table, context.Read(Table), context))
        {
            number++;
            if (line.Word(0) != "level" || line.Word(1) != number.ToString(CultureInfo.InvariantCulture) || line.Words.Count != 4)
                line.AddMistake(context, $"write: level {number} \"its idea\" BOARD");
            else if (shapes.Find(line.Word(3), line, context) is { } shape)
            {
                var level = new LevelMaker(line, shape, context).Make(number);
                Pack(level, line, context);
                if (number >= TournamentPools.FirstLevel) pools.Add(TournamentPools.Of(level));
                plan.Add(PlanOf(level, idea: line.Word(2)));
            }
        }
        if (number == 0) context.AddMistake(Table, 1, "there is no level to play: write one");
        LevelFile.PackAll(context, lastOfTable: number);
        foreach (string fault in TournamentPools.Faults(number, pools)) context.AddMistake(Table, 1, fault);
        context.Write("data/level-plan.json", Encoding.UTF8.GetBytes(plan.ToJsonString()));
    }

    /// <summary>What the stage judges a level by; the game never reads it.</summary>
    public static JsonObject PlanOf(LevelDraft level, string idea) => new()
    {
        ["Number"] = level.Number,
        ["Idea"] = idea,
        ["Looks"] = (int)level.Looks,
        ["Fun"] = level.Fun,
        ["Promise"] = level.Promise?.ToJson(),
    };

    static void Pack(LevelDraft level, Line line, BuildContext context)
    {
        var faults = LevelChecks.Of(level).ToList();
        string json = level.ToJson().ToJsonString();
        if (faults.Count == 0) faults.AddRange(FaultsInPlay(level, json));
        foreach (var fault in faults) (fault.Line ?? line).AddMistake(context, fault.Words);
        context.Write($"data/levels/{level.Number}.json", Encoding.UTF8.GetBytes(json));
    }

    /// <summary>What only shows in the made level.</summary>
    static IEnumerable<Fault> FaultsInPlay(LevelDraft level, string json)
    {
        var (model, broken) = LevelFile.Read(json);
        return broken is { } why ? [new(why.Words)] :
        [
            .. SupplyChecks.Of(model!).Select(fault => new Fault(fault.Words, level.Targets[fault.Target].Line)),
            .. LessonChecks.Of(model!).Select(fault => new Fault(fault.Words, level.LessonLines[fault.Step])),
        ];
    }
}
