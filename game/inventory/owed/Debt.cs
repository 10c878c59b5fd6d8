namespace Wemble.Inventory;

/// <summary>Rewards of one occasion that the player has earned and not yet got.</summary>
public sealed class Debt
{
    readonly OwedRewards ledger;
    readonly SortedDictionary<RewardType, int> left;
    readonly List<RewardItem> cosmetics = [];
    readonly RewardSource? source;

    internal Debt(OwedRewards ledger, RewardSource? source, IEnumerable<RewardItem> rewards)
    {
        this.ledger = ledger;
        this.source = source;
        left = [];
        foreach (var reward in rewards)
        {
            if (reward is { Type: RewardType.Cosmetic, TaskId: not null }) cosmetics.Add(reward);
            else if (reward.Value > 0 && (reward.IsStock || reward.Type == RewardType.CollectableCurrency)) left[reward.Type] = Left(reward.Type) + reward.Value;
        }
    }

    /// <summary>The name under which the player bought it; null: it is a present.</summary>
    public string? BoughtAs { get; set; }

    public bool IsPaid => left.Count == 0 && cosmetics.Count == 0;

    /// <summary>What is still owed.</summary>
    public IReadOnlyList<RewardItem> Rewards => [.. left.Select(l => new RewardItem(l.Key, l.Value)), .. cosmetics];

    internal IEnumerable<int> CosmeticTasks => cosmetics.Select(cosmetic => cosmetic.TaskId!.Value);

    public int Left(RewardType type) => left.GetValueOrDefault(type);

    /// <summary>More of the same occasion: stock or the event currency.</summary>
    public void Add(RewardType type, int value)
    {
        if (value <= 0) return;
        left[type] = Left(type) + value;
        GardenStamp.Renew();
        ledger.Keep(this);
    }

    /// <summary>The reward has landed: into the stock, off the ledger. Never more than is owed, however often it is called.</summary>
    public void Credit(RewardType type, int value)
    {
        value = Math.Min(value, Left(type));
        if (value <= 0) return;
        // Crossed off first: a listener that fails on the new stock must not leave the reward to be paid again.
        if (value == Left(type)) left.Remove(type);
        else left[type] -= value;
        ledger.Keep(this);
        if (type == RewardType.CollectableCurrency) CurrencyCollectionPref.CurrencyCollectedPoint += value;
        else Stock(type, value);
    }

    void Stock(RewardType type, int value)
    {
        new MetaItemController(ledger.Inventory).IncreaseItem(new(type, value));
        ledger.TellCredited(source, new(type, value));
        if (source != null)
            AnalyticsSourceSink.Source(Currencies.Of(type), source.AmountOf(type, value), source.ItemType, source.Part1, source.Part2, source.Part3);
    }

    /// <summary>The player takes this stock in place of all that is still owed.</summary>
    public void ExchangeFor(RewardItem reward)
    {
        if (left.Count == 0) return;
        left.Clear();
        left[reward.Type] = reward.Value;
        GardenStamp.Renew();
        ledger.Keep(this);
    }

    public void Credit(RewardItem reward) => Credit(reward.Type, reward.Value);

    /// <summary>All but the cosmetics: those are crossed off by the story.</summary>
    public void CreditAll()
    {
        foreach (var (type, value) in left.ToArray()) Credit(type, value);
    }

    internal void CrossOffCosmetic(int taskId)
    {
        if (cosmetics.RemoveAll(cosmetic => cosmetic.TaskId == taskId) > 0) ledger.Keep(this);
    }

    internal StoredDebt ToStored() => new(source, [.. Rewards.Select(reward => new StoredReward(reward.Type, reward.Value, reward.TaskId))]);
}

/// <summary>SAVE: the form in which a debt is stored.</summary>
sealed record StoredDebt(RewardSource? Source, StoredReward[] Rewards);

/// <summary>SAVE: the ledger keeps the long names.</summary>
sealed record StoredReward(RewardType Type, int Value, int? Task = null)
{
    public RewardItem ToReward() => new(Type, Value) { TaskId = Task };
}
