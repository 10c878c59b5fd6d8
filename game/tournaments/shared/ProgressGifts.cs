using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>Rewards that the player has won, but not unpacked in the gift dialog yet.</summary>
/// <param name="Rewards">They are saved. If the game closes before they are unpacked, the player gets them at the next start.</param>
/// <param name="Box">The colour of the gift box in the dialog.</param>
public sealed record Present(Debt Rewards, string Box)
{
    /// <summary>Opens one gift dialog after another, then runs the given action.</summary>
    public static void ShowAll(IReadOnlyList<Present> presents, Action? onAllShown = null)
    {
        if (presents.Count == 0)
        {
            onAllShown?.Invoke();
            return;
        }
        var dialog = GiftUnpackerPopup.Show(presents[0].Rewards, skin: presents[0].Box);
        dialog.OnExit(() => ShowAll([.. presents.Skip(1)], onAllShown));
    }

    /// <summary>Saves the rewards as won, so that they can't get lost before the player unpacks them.</summary>
    /// <returns>One present, or an empty list if there are no rewards.</returns>
    public static IEnumerable<Present> CreateAndSave(string source, IReadOnlyList<RewardItem>? rewards, string box = "yellow")
    {
        if (rewards == null || rewards.Count == 0) return [];
        var debt = MainContainer.OwedRewards.Owe(new("Misc", source), rewards);
        return [new(debt, GiftBoxSpriteContainer.FindByKey(box).SkinName)];
    }
}

/// <summary>The gifts on a contest's progress bar. The player gets each gift when their count reaches the gift's threshold.</summary>
/// <param name="saveKey">Where the thresholds of all received gifts are saved.</param>
/// <param name="fullBarCount">The count at which the bar is full.</param>
sealed class ProgressGifts(string saveKey, float fullBarCount, IReadOnlyList<(int Threshold, RewardProgressData Data)> gifts)
{
    List<int> receivedThresholds = Stored.Json<List<int>>(saveKey) ?? [];

    public float FractionOfBar(float count) => fullBarCount <= 0 ? 1 : Math.Min(1, count / fullBarCount);

    public IReadOnlyList<BarGift> BarGifts => field ??=
    [
        .. gifts.Select(gift => new BarGift(
            FractionOfBar(gift.Threshold), gift.Data.RewardItems, () => receivedThresholds.Contains(gift.Threshold))
        {
            Picture = GiftBoxSpriteContainer.FindByKey(gift.Data.SpriteKey).Sprite,
            Size = 84 * gift.Data.Scale,
            Caption = Kit.Digits(gift.Threshold),
        }),
    ];

    /// <summary>The last gift on the bar that the player has reached but not received yet.</summary>
    public BarGift? FindLastUnreceivedGift(int count) =>
        BarGifts.Where((barGift, i) => gifts[i].Threshold <= count && !barGift.IsGiven()).LastOrDefault();

    /// <summary>Marks all gifts that the player has reached as received, and returns the new ones to be unpacked.</summary>
    /// <param name="count">How many medals or items the player has collected.</param>
    public List<Present> GiveReachedGifts(int count)
    {
        // Load the list of received gifts again, because the player may have got some together with the contest's prize.
        receivedThresholds = Stored.Json<List<int>>(saveKey) ?? [];
        var reached = gifts.Where(gift => gift.Threshold <= count && !receivedThresholds.Contains(gift.Threshold)).ToList();
        if (reached.Count == 0) return [];
        receivedThresholds.AddRange(reached.Select(gift => gift.Threshold));
        Stored.SetJson(saveKey, receivedThresholds);
        return [.. reached.SelectMany(gift => Present.CreateAndSave(AnalyticsSourceSink.ItemPartTournament, gift.Data.RewardItems,
            gift.Data.SpriteKey))];
    }
}
