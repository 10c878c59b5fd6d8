using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One of the three tools beside the board: chosen by a tap, laid back by another.</summary>
sealed class ToolSlot(Grid grid, ITool tool) : Component
{
    Slot slot = null!;

    public static Component Make(Grid grid, ITool tool, Look look)
    {
        var life = new ToolSlot(grid, tool);
        var slot = Slot(PictureOf(tool.Type), life.Tapped, look, size: 158);
        life.slot = slot;
        slot.Object.Add(life);
        return slot;
    }

    static string PictureOf(BoosterType type) => type switch { BoosterType.Trowel => "tool-trowel", BoosterType.Rake => "tool-rake", _ => "tool-pipe" };

    static MetaInventory Inventory => MainContainer.MetaInventory;

    int Stock
    {
        get => tool.Type switch { BoosterType.Trowel => Inventory.Trowel, BoosterType.Rake => Inventory.Rake, _ => Inventory.WaterPipe };
        set
        {
            if (tool.Type == BoosterType.Trowel) Inventory.Trowel = value;
            else if (tool.Type == BoosterType.Rake) Inventory.Rake = value;
            else Inventory.WaterPipe = value;
        }
    }

    protected override void Enabled()
    {
        grid.ToolChanged += Show;
        grid.ToolUsed += Used;
        Show();
    }

    protected override void Disabled()
    {
        grid.ToolChanged -= Show;
        grid.ToolUsed -= Used;
    }

    void Used(BoosterType type)
    {
        if (type != tool.Type) return;
        Stock--;
        Show();
    }

    void Tapped()
    {
        if (grid.SelectedTool == tool) grid.SelectTool(null);
        else if (Stock > 0 && !grid.LevelManager.IsTutorialLockBooster) grid.SelectTool(tool);
    }

    void Show() => slot.Show(grid.SelectedTool == tool ? SlotState.Chosen : Stock > 0 ? SlotState.InStock : SlotState.Empty, Stock);
}
