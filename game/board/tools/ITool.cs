namespace Wemble.Board;

/// <summary>Trowel, water pipe or rake: chosen first, then used on a tapped cell. It costs no move.</summary>
public interface ITool
{
    BoosterType Type { get; }
    bool CanBeUsedOn(CellContent item);
    void Use(Cell cell);
}
