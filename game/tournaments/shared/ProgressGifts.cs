using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>
/// The gifts on a contest's progress bar. The progress is the number of medals or items that the player has collected. The player gets each
/// gift when the progress reaches the gift's threshold.
/// </summary>
/// <param name="saveKey">Where the thresholds of all received gifts are saved.</param>
/// <param name="fullBarProgress">The progress at which the bar is full.</param>
sealed class ProgressGifts(string saveKey, float fullBarProgress, IReadOnlyList<(int Threshold, RewardProgressData Data)> gifts)
{
    List<int> receivedThresholds = Stored.Json<List<int>>(saveKey) ?? [];

    public float FractionOfBar(float progress) => fullBarProgress <= 0 ? 1 : Math.Min(1, progress / fullBarProgress);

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
    public BarGift? FindLastUnreceivedGift(int progress) =>
        BarGifts.Where((barGift, i) => gifts[i].Threshold <= progress && !barGift.IsGiven()).LastOrDefault();

    /// <summary>Marks all gifts that the player has reached as received, and returns the new ones to be unpacked.</summary>
    public List<Present> GiveReachedGifts(int progress)
    {
        // Load the list of received gifts again, because the player may have got some together with the contest's prize.
        receivedThresholds = Stored.Json<List<int>>(saveKey) ?? [];
        var reached = gifts.Where(gift => gift.Threshold <= progress && !receivedThresholds.Contains(gift.Threshold)).ToList();
        if (reached.Count == 0) return [];
        receivedThresholds.AddRange(reached.Select(gift => gift.Threshold));
        Stored.SetJson(saveKey, receivedThresholds);
        return [.. reached.SelectMany(gift => Present.CreateAndSave(AnalyticsSourceSink.ItemPartTournament, gift.Data.RewardItems,
            gift.Data.SpriteKey))];
    }
}
