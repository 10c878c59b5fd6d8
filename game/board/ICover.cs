namespace Wemble.Board;

/// <summary>An item that lies over another item in the same cell. When the cover breaks, the item below gets the cell.</summary>
public interface ICover
{
    CellContent? SubItem { get; }
    void SetSubItem(CellContent item);
}
