using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Counts the cleared items of one kind for a contest. The items needn't be targets of the level. After each move, the player sees how many
/// were collected.
/// </summary>
/// <param name="kind">None if no contest collects items now.</param>
public sealed class KindCollector(Grid grid, ItemType kind) : ICollector
{
    int collectedInThisMove;

    public ItemType Kind => kind;
    public int TotalItemCollected { get; private set; }
    public bool IsActive => kind != ItemType.None;

    /// <summary>Set when the bonus time begins, if the items that it clears shouldn't count.</summary>
    public bool IsBonusTime { get; set; }

    public void Collect(CellContent item)
    {
        if (!IsActive || IsBonusTime || item.ItemType != kind) return;
        TotalItemCollected++;
        collectedInThisMove++;
    }

    /// <param name="lastTappedCell">The cell that the player tapped last. The amount is shown there.</param>
    public void FinishMove(Cell? lastTappedCell)
    {
        if (collectedInThisMove > 0 && !IsBonusTime && lastTappedCell != null)
        {
            var picture = grid.Run.Get<SpriteContainer>().GetSpriteByType(kind);
            CollectedFloater.Show(grid, lastTappedCell.Position, picture, collectedInThisMove);
        }
        collectedInThisMove = 0;
    }

    /// <summary>Called when the player gives up. The items of a failed attempt don't count.</summary>
    public void ClearCollectedItem()
    {
        TotalItemCollected = 0;
        collectedInThisMove = 0;
    }
}
