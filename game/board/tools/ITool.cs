namespace Wemble.Board;

/// <summary>A trowel, water pipe or rake. The player selects it first and then taps a cell to use it there. This costs no move.</summary>
public interface ITool
{
    BoosterType Type { get; }
    bool CanBeUsedOn(CellContent item);
    void Use(Cell cell);
}
