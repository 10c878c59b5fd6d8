using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Makes every level from the table, checks it and packs it. Tune the table, never a made level.</summary>
sealed class LevelStep : IBuildStep
{
    const string Table = "levels/levels.txt", Boards = "levels/boards.txt";

    public void Build(Workshop shop)
    {
        var shapes = ShapeBook.Read(Boards, shop.Read(Boards), shop);
        var plan = new JsonArray();
        int number = 0;
        foreach (var line in Line.Read(Table, shop.Read(Table), shop))
        {
            number++;
            if (line.Word(0) != "level" || line.Word(1) != number.ToString(CultureInfo.InvariantCulture) || line.Words.Count != 4)
                line.Wrong(shop, $"write: level {number} \"its idea\" BOARD");
            else if (shapes.Find(line.Word(3), line, shop) is { } shape)
            {
                var level = new LevelMaker(line, shape, shop).Make(number);
                Pack(level, line, shop);
                plan.Add(new JsonObject { ["Number"] = number, ["Idea"] = line.Word(2), ["Aim"] = level.Aim });
            }
        }
        shop.Write("data/level-plan.json", Encoding.UTF8.GetBytes(plan.ToJsonString()));
    }

    static void Pack(LevelDraft level, Line line, Workshop shop)
    {
        foreach (string fault in LevelChecks.Of(level)) line.Wrong(shop, fault);
        shop.Write($"data/levels/{level.Number}.json", Encoding.UTF8.GetBytes(level.ToJson().ToJsonString()));
    }
}
