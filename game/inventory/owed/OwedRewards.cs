using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Inventory;

/// <summary>
/// Saves the rewards that the player has earned and that aren't in the stock yet, because an animation is still running or the player
/// hasn't tapped the gift. If the game is closed meanwhile, the next start pays them. How to use it: README.md of this folder.
/// </summary>
public sealed class OwedRewards
{
    // SAVE: don't change this key. The debts are stored under it.
    const string Key = "owed_rewards";

    readonly Prefs prefs;
    readonly List<Debt> debts = [];

    /// <summary>Stored debts that this version can't read. They are saved again unchanged, because a later version may read them.</summary>
    readonly List<JsonNode> unreadable = [];

    public OwedRewards(Run run)
    {
        prefs = run.Get<Prefs>();
        PlayerStock = run.Get<MetaInventory>();
        if (prefs.Encrypted.TextOrNull(Key) is { } text) Load(text);
    }

    /// <summary>Reads each debt separately, so that the others aren't lost if one is damaged.</summary>
    void Load(string text)
    {
        // If the text isn't a list, the whole text is kept as one unreadable entry.
        JsonNode[] entries = RemoteEntry.Parse<JsonNode[]>(text) ?? [JsonValue.Create(text)];
        foreach (var entry in entries)
        {
            var debt = RemoteEntry.Parse<StoredDebt>(entry.ToJsonString());
            bool isReadable = debt?.Rewards != null && debt.Rewards.All(reward => Enum.IsDefined(reward.Type));
            if (isReadable) debts.Add(new(this, debt!.Source, debt.Rewards.Select(reward => reward.ToReward())));
            else unreadable.Add(entry);
        }
    }

    /// <summary>Raised when a reward has been added to the stock.</summary>
    public event Action<RewardSource?, RewardItem> Credited = (_, _) => { };
    internal void RaiseCredited(RewardSource? source, RewardItem reward) => Credited(source, reward);

    internal MetaInventory PlayerStock { get; }

    /// <summary>
    /// Saves rewards that the player has just earned. Call it in the same frame as the change that earned them, so that both are saved
    /// together. It takes rewards of the stock, the event currency, and cosmetics with a task. Other rewards are left out.
    /// </summary>
    /// <param name="source">Under which names each credited reward is reported. Null: don't report them.</param>
    public Debt Owe(RewardSource? source, params IEnumerable<RewardItem> rewards)
    {
        GardenStamp.Renew();
        return OweWithoutPlaying(source, rewards);
    }

    /// <summary>
    /// Like <see cref="Owe"/>, but for rewards that the player gets just for opening the game. They don't count as playing: if the player
    /// has played on another computer, the garden from there still replaces this one without a question. It contains the same rewards.
    /// </summary>
    public Debt OweWithoutPlaying(RewardSource? source, params IEnumerable<RewardItem> rewards)
    {
        var debt = new Debt(this, source, rewards);
        Save(debt);
        return debt;
    }

    /// <summary>How much of this reward the player has earned, but not yet got.</summary>
    public int AmountLeft(RewardType type) => debts.Sum(debt => debt.AmountLeft(type));

    /// <summary>The story tasks of the cosmetics that the player has won and the story hasn't shown yet, oldest first.</summary>
    public IEnumerable<int> OwedCosmetics => debts.SelectMany(debt => debt.CosmeticTasks);

    /// <summary>Called when the story starts the scene that puts the cosmetic into the garden.</summary>
    public void RemoveCosmetic(int taskId)
    {
        foreach (var debt in debts.ToArray()) debt.RemoveCosmetic(taskId);
    }

    /// <summary>Credits all rewards that are left. Called when the game starts, and when the player signs out.</summary>
    public void PayLeftOvers()
    {
        foreach (var debt in debts.ToArray()) debt.CreditAll();
    }

    /// <summary>Saves a debt that is new or has changed, and removes it once everything is paid.</summary>
    internal void Save(Debt debt)
    {
        if (debt.IsEmpty) debts.Remove(debt);
        else if (!debts.Contains(debt)) debts.Add(debt);

        object[] entries = [.. debts.Select(owed => owed.ToStored()), .. unreadable];
        if (entries.Length == 0) prefs.Encrypted.Delete(Key);
        else prefs.Encrypted.Set(Key, JsonSerializer.Serialize(entries));
        prefs.Save();
    }
}
