namespace Wemble.Inventory;

/// <summary>Puts rewards into the stock and takes them out again. Kinds that are no stock change nothing.</summary>
public sealed class MetaItemController(MetaInventory inventory)
{
    public void IncreaseItem(RewardItem item) => inventory.Credit(item.Type, item.Value);

    /// <summary>Never below 0. Time that was given stays.</summary>
    public void DecreaseItem(RewardItem item)
    {
        if (!item.IsForAWhile) inventory.Credit(item.Type, -item.Value);
    }
}
