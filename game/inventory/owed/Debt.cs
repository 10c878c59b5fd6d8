namespace Wemble.Inventory;

/// <summary>
/// Rewards that the player has earned together and that aren't in the stock yet. Each one is credited when its animation has reached the
/// counter.
/// </summary>
public sealed class Debt
{
    readonly OwedRewards owedRewards;

    /// <summary>How much of each reward isn't credited yet.</summary>
    readonly SortedDictionary<RewardType, int> amounts;

    /// <summary>Decorations for the garden that the story hasn't shown yet.</summary>
    readonly List<RewardItem> cosmetics = [];
    readonly RewardSource? source;

    internal Debt(OwedRewards owedRewards, RewardSource? source, IEnumerable<RewardItem> rewards)
    {
        this.owedRewards = owedRewards;
        this.source = source;
        amounts = [];
        foreach (var reward in rewards)
        {
            bool isCountable = reward.GoesToStock || reward.Type == RewardType.CollectableCurrency;
            if (isCountable && reward.Value > 0) amounts[reward.Type] = AmountLeft(reward.Type) + reward.Value;

            // A cosmetic is owed until its story task has put it into the garden. Without a task, it would be owed forever.
            bool isCosmeticWithTask = reward is { Type: RewardType.Cosmetic, TaskId: not null };
            if (isCosmeticWithTask) cosmetics.Add(reward);

            // Other rewards are left out. The feature that gives them handles them itself.
        }
    }

    /// <summary>The name of the product that the player has bought. Null if the rewards weren't bought.</summary>
    public string? BoughtAs { get; set; }

    /// <summary>Whether the player has got all rewards, or there were none.</summary>
    public bool IsEmpty => amounts.Count == 0 && cosmetics.Count == 0;

    /// <summary>The rewards that the player hasn't got yet.</summary>
    public IReadOnlyList<RewardItem> Rewards => [.. amounts.Select(entry => new RewardItem(entry.Key, entry.Value)), .. cosmetics];

    internal IEnumerable<int> CosmeticTasks => cosmetics.Select(cosmetic => cosmetic.TaskId!.Value);

    /// <summary>How much of this reward the player hasn't got yet.</summary>
    public int AmountLeft(RewardType type) => amounts.GetValueOrDefault(type);

    /// <summary>Adds a reward to this debt. It must belong to the stock, or be the event currency.</summary>
    public void Add(RewardType type, int value)
    {
        if (value <= 0) return;
        amounts[type] = AmountLeft(type) + value;
        GardenStamp.Renew();
        owedRewards.Save(this);
    }

    /// <summary>
    /// Replaces all rewards that are left, except cosmetics, with this one. Does nothing if they are already credited, so that the player
    /// isn't paid twice.
    /// </summary>
    public void ExchangeFor(RewardItem reward)
    {
        if (amounts.Count == 0) return;
        amounts.Clear();
        amounts[reward.Type] = reward.Value;
        GardenStamp.Renew();
        owedRewards.Save(this);
    }

    public void Credit(RewardItem reward) => Credit(reward.Type, reward.Value);

    /// <summary>
    /// Moves a reward from this debt to the stock. It never credits more than is left, so it may be called several times for the same
    /// reward.
    /// </summary>
    public void Credit(RewardType type, int value)
    {
        value = Math.Min(value, AmountLeft(type));
        if (value <= 0) return;

        // Remove the reward from the debt first. If a listener fails after the stock has changed, the reward must not be paid again.
        if (value == AmountLeft(type)) amounts.Remove(type);
        else amounts[type] -= value;
        owedRewards.Save(this);

        if (type == RewardType.CollectableCurrency) CurrencyCollectionPref.CurrencyCollectedPoint += value;
        else AddToStock(type, value);
    }

    void AddToStock(RewardType type, int value)
    {
        var reward = new RewardItem(type, value);
        new MetaItemController(owedRewards.PlayerStock).IncreaseItem(reward);
        owedRewards.RaiseCredited(source, reward);
        source?.ReportToAnalytics(reward);
    }

    /// <summary>Credits everything except cosmetics. Those stay until the story shows them.</summary>
    public void CreditAll()
    {
        foreach (var (type, value) in amounts.ToArray()) Credit(type, value);
    }

    internal void RemoveCosmetic(int taskId)
    {
        if (cosmetics.RemoveAll(cosmetic => cosmetic.TaskId == taskId) > 0) owedRewards.Save(this);
    }

    internal StoredDebt ToStored() =>
        new(source, [.. Rewards.Select(reward => new StoredReward(reward.Type, reward.Value, reward.TaskId))]);
}

/// <summary>A debt as it is stored. SAVE: don't rename the members.</summary>
sealed record StoredDebt(RewardSource? Source, StoredReward[] Rewards);

/// <summary>
/// One reward of a stored debt. Unlike <see cref="RewardItem"/>, it is stored with the full names of its members. SAVE: don't rename them.
/// </summary>
sealed record StoredReward(RewardType Type, int Value, int? Task = null)
{
    public RewardItem ToReward() => new(Type, Value) { TaskId = Task };
}
