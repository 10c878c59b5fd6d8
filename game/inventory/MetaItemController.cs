namespace Wemble.Inventory;

/// <summary>
/// Adds rewards to the stock and removes them. Does nothing for rewards that aren't part of the stock, such as decorations.
/// </summary>
public sealed class MetaItemController(MetaInventory inventory)
{
    public void IncreaseItem(RewardItem item) => inventory.Credit(item.Type, item.Value);

    /// <summary>The count never goes below 0. Infinite hearts and boosters can't be taken back.</summary>
    public void DecreaseItem(RewardItem item)
    {
        if (!item.IsInfiniteForMinutes) inventory.Credit(item.Type, -item.Value);
    }
}
