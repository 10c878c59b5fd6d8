using Wemble.Board;

namespace Wemble.Level;

/// <summary>Counts one kind of cleared items for a contest, beside the level's targets, and shows what each move brought.</summary>
/// <param name="kind">None: there is no such contest now.</param>
public sealed class KindCollector(Grid grid, ItemType kind) : ICollector
{
    int inThisTurn;

    public ItemType Kind => kind;
    public int TotalItemCollected { get; private set; }
    public bool IsActive => kind != ItemType.None;

    /// <summary>The win's bonus time has begun, and what explodes in it doesn't count.</summary>
    public bool IsBonusTime { get; set; }

    public void Collect(CellContent item)
    {
        if (!IsActive || IsBonusTime || item.ItemType != kind) return;
        TotalItemCollected++;
        inThisTurn++;
    }

    public void FinishTurn(Cell? reference)
    {
        if (inThisTurn > 0 && !IsBonusTime && reference != null)
            CollectedFloater.Show(grid, reference.Position, grid.Run.Get<SpriteContainer>().GetSpriteByType(kind), inThisTurn);
        inThisTurn = 0;
    }

    /// <summary>The player gave up: nothing of this try counts.</summary>
    public void ClearCollectedItem() => TotalItemCollected = inThisTurn = 0;
}
