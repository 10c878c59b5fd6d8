using System.Text.Json;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Inventory;

/// <summary>
/// The one ledger of what the player has earned but not yet got: still flying, waiting in a dialog, not yet tapped.
/// What a game that ended in between still owed is paid when the next one starts. How to use it: README.md of this folder.
/// </summary>
public sealed class OwedRewards
{
    // SAVE: the names of the ledger.
    const string Key = "owed_rewards", CosmeticsKey = "owed_cosmetics";

    static readonly JsonSerializerOptions json = new() { IgnoreReadOnlyProperties = true };

    readonly Prefs prefs;
    readonly List<Debt> debts = [];

    public OwedRewards(Run run)
    {
        prefs = run.Get<Prefs>();
        Inventory = run.Get<MetaInventory>();
        if (prefs.Encrypted.TextOrNull(Key) is { } text)
            debts.AddRange(JsonSerializer.Deserialize<StoredDebt[]>(text, json)!.Select(d => new Debt(this, d.Source, d.Rewards)));
    }

    internal MetaInventory Inventory { get; }

    /// <summary>
    /// Call it in the same frame as the change that earned the rewards: both are then saved together.
    /// A cosmetic is owed once, however often it is written here, until its scene begins. Other kinds that are not stock are left out.
    /// </summary>
    /// <param name="source">How each credit is reported; null: not at all.</param>
    public Debt Owe(RewardSource? source, params IEnumerable<RewardItem> rewards)
    {
        RewardItem[] all = [.. rewards];
        var debt = new Debt(this, source, all);
        foreach (var reward in all)
            if (reward is { Type: RewardType.Cosmetic, TaskModel: { } scene }) KeepCosmetics([.. OwedCosmetics.Union([scene.Id])]);
        Keep(debt);
        return debt;
    }

    /// <summary>The ids of the scenes that put them into the town. The story plays them, not the start of the game.</summary>
    public int[] OwedCosmetics => prefs.Encrypted.TextOrNull(CosmeticsKey) is { } text ? JsonSerializer.Deserialize<int[]>(text)! : [];

    /// <summary>In the flush that begins the scene.</summary>
    public void CrossOffCosmetic(int sceneId) => KeepCosmetics([.. OwedCosmetics.Except([sceneId])]);

    void KeepCosmetics(int[] sceneIds)
    {
        if (sceneIds.Length == 0) prefs.Encrypted.Delete(CosmeticsKey);
        else prefs.Encrypted.Set(CosmeticsKey, JsonSerializer.Serialize(sceneIds));
        prefs.Save();
    }

    /// <summary>Earned and not yet in the stock.</summary>
    public int Left(RewardType type) => debts.Sum(debt => debt.Left(type));

    /// <summary>Pays what the last game left over. Only the start of the game calls it.</summary>
    public void PayLeftOvers()
    {
        foreach (var debt in debts.ToArray()) debt.CreditAll();
    }

    internal void Keep(Debt debt)
    {
        if (debt.IsPaid) debts.Remove(debt);
        else if (!debts.Contains(debt)) debts.Add(debt);
        if (debts.Count == 0) prefs.Encrypted.Delete(Key);
        else prefs.Encrypted.Set(Key, JsonSerializer.Serialize(debts.Select(d => d.ToStored()), json));
        prefs.Save();
    }
}
