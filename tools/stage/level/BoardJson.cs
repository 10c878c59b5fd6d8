using System.Text.Json.Nodes;
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Writes a board as one line of JSON: the time, the moves left, the targets, and all cells row by row from the top. The board must have
/// settled.
/// </summary>
static class BoardJson
{
    public static string Of(Grid grid)
    {
        var level = grid.LevelManager;
        var rows = Enumerable.Range(0, grid.RowCount).Select(y =>
            new JsonArray([.. Enumerable.Range(0, grid.ColCount).Select(x => CellOf(grid, grid.GetCellAt(x, y)!))]));
        return new JsonObject
        {
            ["t"] = Math.Round(grid.Clock.Time, 3),
            ["moves"] = level.MoveCount,
            ["state"] = level.Outcome.ToString().ToLowerInvariant(),
            ["targets"] = new JsonArray([.. level.Targets.GetTargets().Select(TargetOf)]),
            ["cells"] = new JsonArray([.. rows]),
        }.ToJsonString();
    }

    static JsonObject TargetOf(LevelTarget target) =>
        new() { ["type"] = (int)target.Type, ["color"] = (int)target.Color, ["left"] = target.Left };

    /// <returns>Null if the board has no cell at this place.</returns>
    static JsonObject? CellOf(Grid grid, Cell cell)
    {
        if (!cell.IsExist) return null;
        if (!cell.HasContent) return new() { ["item"] = 0 };
        var item = cell.CurrentItem!.Master;  // the whole item, if it covers several cells
        var chain = grid.ChainManager.ChainOf(cell);
        var json = new JsonObject
        {
            // The targets of a level count the balls in a yarn basket, not the basket.
            ["item"] = (int)(item is YarnBasket ? ItemType.YarnItem : item.ItemType),
            ["color"] = (int)item.MatchType,
            ["layer"] = item.HitsLeft,
            ["cover"] = cell.HasBubble ? (int)CoverType.Bubble : 0,
        };
        if (chain != null) json["chain"] = chain.Key;

        // The special item or the combo that a tap on this cell would make.
        var itemAfterTap = ItemType.None;
        if (chain != null) itemAfterTap = chain.CanGenerateCombo ? chain.ComboItemType : chain.SpecialItemType;
        json["makes"] = (int)itemAfterTap;
        return json;
    }
}
