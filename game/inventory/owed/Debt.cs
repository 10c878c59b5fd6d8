using Wemble.Foundation;

namespace Wemble.Inventory;

/// <summary>Rewards of one occasion that the player has earned and not yet got.</summary>
public sealed class Debt
{
    readonly OwedRewards ledger;
    readonly SortedDictionary<RewardType, int> left;
    readonly RewardSource? source;

    internal Debt(OwedRewards ledger, RewardSource? source, IEnumerable<RewardItem> rewards)
    {
        this.ledger = ledger;
        this.source = source;
        left = [];
        foreach (var reward in rewards.Where(reward => reward.IsStock && reward.Value > 0)) left[reward.Type] = Left(reward.Type) + reward.Value;
    }

    public bool IsPaid => left.Count == 0;

    public int Left(RewardType type) => left.GetValueOrDefault(type);

    /// <summary>The reward has landed: into the stock, off the ledger. Never more than is owed, however often it is called.</summary>
    public void Credit(RewardType type, int value)
    {
        value = Math.Min(value, Left(type));
        if (value <= 0) return;
        // Crossed off first: a listener that fails on the new stock must not leave the reward to be paid again.
        if (value == Left(type)) left.Remove(type);
        else left[type] -= value;
        ledger.Keep(this);
        new MetaItemController(ledger.Inventory).IncreaseItem(new(type, value));
        if (source != null)
            AnalyticsSourceSink.Source(Currencies.Of(type), source.AmountOf(type, value), source.ItemType, source.Part1, source.Part2, source.Part3);
    }

    public void Credit(RewardItem reward) => Credit(reward.Type, reward.Value);

    public void CreditAll()
    {
        foreach (var (type, value) in left.ToArray()) Credit(type, value);
    }

    internal StoredDebt ToStored() => new(source, [.. left.Select(l => new RewardItem(l.Key, l.Value))]);
}

/// <summary>SAVE: the form in which a debt is stored.</summary>
sealed record StoredDebt(RewardSource? Source, RewardItem[] Rewards);
