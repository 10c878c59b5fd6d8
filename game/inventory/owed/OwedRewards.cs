using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Inventory;

/// <summary>
/// The one ledger of what the player has earned but not yet got: still flying, waiting in a dialog, not yet tapped.
/// What a game that ended in between still owed is paid when the next one starts. How to use it: README.md of this folder.
/// </summary>
public sealed class OwedRewards
{
    // SAVE: the name of the ledger.
    const string Key = "owed_rewards";

    static readonly JsonSerializerOptions json = new() { IgnoreReadOnlyProperties = true };

    readonly Prefs prefs;
    readonly List<Debt> debts = [];

    /// <summary>As they were found: a later version of the game may know what to make of them.</summary>
    readonly List<JsonNode> unreadable = [];

    public OwedRewards(Run run)
    {
        prefs = run.Get<Prefs>();
        Inventory = run.Get<MetaInventory>();
        if (prefs.Encrypted.TextOrNull(Key) is { } text) Read(text);
    }

    /// <summary>Each debt by itself: one that can't be read must not keep the game from starting, nor take others with it.</summary>
    void Read(string text)
    {
        foreach (var entry in RemoteEntry.Parse<JsonNode[]>(text) ?? [JsonValue.Create(text)])
            if (RemoteEntry.Parse<StoredDebt>(entry.ToJsonString()) is { Rewards: { } rewards } debt && rewards.All(reward => Enum.IsDefined(reward.Type)))
                debts.Add(new(this, debt.Source, rewards.Select(reward => reward.ToReward())));
            else unreadable.Add(entry);
    }

    /// <summary>Stock has landed, whether or not that is reported.</summary>
    public event Action<RewardSource?, RewardItem> Credited = (_, _) => { };
    internal void TellCredited(RewardSource? source, RewardItem reward) => Credited(source, reward);

    internal MetaInventory Inventory { get; }

    /// <summary>
    /// Call it in the same frame as the change that earned the rewards: both are then saved together.
    /// It carries stock, the event currency and cosmetics that name their task; other kinds are left out.
    /// </summary>
    /// <param name="source">How each credit is reported; null: not at all.</param>
    public Debt Owe(RewardSource? source, params IEnumerable<RewardItem> rewards)
    {
        GardenStamp.Renew();
        return OweUnplayed(source, rewards);
    }

    /// <summary>
    /// What comes by merely opening the game. The garden doesn't count as played by it: one that was played elsewhere takes its place unasked,
    /// and has had the same there.
    /// </summary>
    public Debt OweUnplayed(RewardSource? source, params IEnumerable<RewardItem> rewards)
    {
        var debt = new Debt(this, source, rewards);
        Keep(debt);
        return debt;
    }

    /// <summary>Earned and not yet in the stock.</summary>
    public int Left(RewardType type) => debts.Sum(debt => debt.Left(type));

    /// <summary>The tasks of the cosmetics that are won and not yet in the garden, oldest first.</summary>
    public IEnumerable<int> OwedCosmetics => debts.SelectMany(debt => debt.CosmeticTasks);

    /// <summary>The story has begun the scene that puts it there.</summary>
    public void CrossOffCosmetic(int taskId)
    {
        foreach (var debt in debts.ToArray()) debt.CrossOffCosmetic(taskId);
    }

    /// <summary>Pays what the last game left over. Only the start of the game calls it, and a sign-out.</summary>
    public void PayLeftOvers()
    {
        foreach (var debt in debts.ToArray()) debt.CreditAll();
    }

    internal void Keep(Debt debt)
    {
        if (debt.IsPaid) debts.Remove(debt);
        else if (!debts.Contains(debt)) debts.Add(debt);
        if (debts.Count + unreadable.Count == 0) prefs.Encrypted.Delete(Key);
        else prefs.Encrypted.Set(Key, JsonSerializer.Serialize<object[]>([.. debts.Select(d => d.ToStored()), .. unreadable], json));
        prefs.Save();
    }
}
