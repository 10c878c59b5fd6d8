using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Makes all levels from levels.txt, checks them and packs them. To change a level, edit that file, never a built level.</summary>
sealed class LevelStep : IBuildStep
{
    const string LevelsFile = "levels/levels.txt", BoardsFile = "levels/boards.txt";

    public void Build(BuildContext context)
    {
        var shapes = BoardShapes.Read(BoardsFile, context.Read(BoardsFile), context);
        var plan = new JsonArray();
        var tournamentPools = new List<string>();  // for each level that the tournament may choose: easy, medium or hard
        int number = 0;
        foreach (var line in Line.Read(LevelsFile, context.Read(LevelsFile), context))
        {
            number++;
            if (line.Word(0) != "level" || line.Word(1) != number.ToString(CultureInfo.InvariantCulture) || line.Words.Count != 4)
            {
                line.AddMistake(context, $"write: level {number} \"its idea\" BOARD");
                continue;
            }
            var shape = shapes.MakeBoard(line.Word(3), line, context);
            if (shape == null) continue;
            var level = new LevelMaker(line, shape, context).Make(number);
            CheckAndWrite(level, line, context);
            if (number >= TournamentPools.FirstLevel) tournamentPools.Add(TournamentPools.PoolOf(level));
            plan.Add(PlanOf(level, idea: line.Word(2)));
        }
        if (number == 0) context.AddMistake(LevelsFile, 1, "there is no level to play: write one");
        // Also packs the levels that have JSON files of their own, and reports new levels whose number is already taken.
        LevelFile.PackAll(context, firstFreeNumber: number + 1);
        foreach (string fault in TournamentPools.Faults(number, tournamentPools)) context.AddMistake(LevelsFile, 1, fault);
        context.Write("data/level-plan.json", Encoding.UTF8.GetBytes(plan.ToJsonString()));
    }

    /// <summary>
    /// What the level should be like. The game never reads this: it is for the command <c>stage level</c>, which tests levels with bots.
    /// </summary>
    public static JsonObject PlanOf(LevelDraft level, string idea) => new()
    {
        ["Number"] = level.Number,
        ["Idea"] = idea,
        ["Looks"] = (int)level.ShownDifficulty,  // how difficult the level looks to the player
        ["Fun"] = level.Fun,
        ["Promise"] = level.Promise?.ToJson(),
    };

    /// <summary>Writes the level's file for the game, or reports what is wrong with the level.</summary>
    static void CheckAndWrite(LevelDraft level, Line line, BuildContext context)
    {
        var faults = LevelChecks.Of(level).ToList();
        string json = level.ToJson().ToJsonString();
        if (faults.Count == 0) faults.AddRange(CheckAsGame(level, json));
        foreach (var fault in faults) (fault.Line ?? line).AddMistake(context, fault.Message);
        if (faults.Count == 0) context.Write($"data/levels/{level.Number}.json", Encoding.UTF8.GetBytes(json));
    }

    /// <summary>
    /// Reads the finished level as the game does, and checks whether it can be won and whether its lesson can be finished.
    /// </summary>
    static IEnumerable<Fault> CheckAsGame(LevelDraft level, string json)
    {
        var (model, unreadable) = LevelFile.Read(json);
        if (model == null) return [new(unreadable!.Value.Message)];
        return
        [
            .. SupplyChecks.Of(model).Select(fault => new Fault(fault.Message, level.Targets[fault.Target].Line)),
            .. LessonChecks.Of(model).Select(fault => new Fault(fault.Message, level.LessonStepLines[fault.Step])),
        ];
    }
}
