using System.Text.Json.Nodes;
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>A settled board as one line of JSON: time, moves, targets, and every cell row by row from the top.</summary>
static class BoardLine
{
    public static string Of(Grid grid)
    {
        var level = grid.LevelManager;
        return new JsonObject
        {
            ["t"] = Math.Round(grid.Clock.Time, 3),
            ["moves"] = level.MoveCount,
            ["state"] = level.Outcome.ToString().ToLowerInvariant(),
            ["targets"] = new JsonArray([.. level.Targets.GetTargets().Select(TargetOf)]),
            ["cells"] = new JsonArray([.. Enumerable.Range(0, grid.RowCount).Select(y =>
                new JsonArray([.. Enumerable.Range(0, grid.ColCount).Select(x => CellOf(grid, grid.GetCellAt(x, y)!))]))]),
        }.ToJsonString();
    }

    static JsonObject TargetOf(LevelTarget target) => new() { ["type"] = (int)target.Type, ["color"] = (int)target.Color, ["left"] = target.Left };

    static JsonObject? CellOf(Grid grid, Cell cell)
    {
        if (!cell.IsExist) return null;
        if (!cell.HasContent) return new() { ["item"] = 0 };
        var item = cell.CurrentItem!.Master;
        var chain = grid.ChainManager.ChainOf(cell);
        var json = new JsonObject
        {
            ["item"] = (int)(item is YarnBasket ? ItemType.YarnItem : item.ItemType),
            ["color"] = (int)item.MatchType,
            ["layer"] = item.HitsLeft,
            ["cover"] = cell.HasBubble ? (int)CoverType.Bubble : 0,
        };
        if (chain != null) json["chain"] = chain.Key;
        json["makes"] = (int)(chain is { CanGenerateCombo: true } ? chain.ComboItemType : chain?.SpecialItemType ?? ItemType.None);
        return json;
    }
}
