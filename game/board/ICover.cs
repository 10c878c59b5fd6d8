namespace Wemble.Board;

/// <summary>An item that lies in a cell in place of another one and gives it free when it breaks.</summary>
public interface ICover
{
    CellContent? SubItem { get; }
    void SetSubItem(CellContent item);
}
