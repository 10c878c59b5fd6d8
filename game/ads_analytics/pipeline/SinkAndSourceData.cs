/*
 * Holds the amounts that a report gives for one gain or expense. Of builds an object from rewards:
 * it stores coins itself and passes the other kinds to SetItemAmount, which picks the field.
 * Fields that no reward touches stay 0.
 */
using Wemble.Inventory;

namespace Wemble.AdsAnalytics;

public enum SinkOrSourceState { Source = 0, Sink = 1, SinkAndSource = 10 }

/// <summary>What the player gains ("source") or spends ("sink"), for reports.</summary>
public sealed class SinkAndSourceData
{
    /// <summary>
    /// Of doesn't set this, so its result counts as Source, the enum's zero value, until a caller
    /// changes it.
    /// </summary>
    public SinkOrSourceState SinkOrSourceState;
    public int CoinAmount, StarAmount, HeartAmount, RocketAmount, BombAmount, PinwheelAmount, TrowelAmount, RakeAmount, WaterPipeAmount,
        CurrencyCollection;

    /// <summary>-1 if the player gains infinite hearts or boosters, however long they last. Otherwise 0.</summary>
    public float InfiniteHeartAmount, InfiniteRocketAmount, InfiniteBombAmount, InfinitePinwheelAmount;

    /// <summary>Converts rewards for a report.</summary>
    public static SinkAndSourceData Of(params IEnumerable<RewardItem> rewards)
    {
        var data = new SinkAndSourceData();
        foreach (var reward in rewards)
        {
            // Amounts are assigned, not added: coin rewards of 50 and then 20 leave 20. Coins
            // bypass the check in SetItemAmount, so zero or less is stored too.
            if (reward.Type == RewardType.Coin) data.CoinAmount = reward.Value;
            else data.SetItemAmount(reward.Type, reward.Value);
        }
        return data;
    }

    void SetItemAmount(RewardType type, int value)
    {
        // This covers infinite items as well: a value of 30 becomes -1 below, but 0 leaves the
        // field at 0.
        if (value <= 0) return;
        switch (type)
        {
            case RewardType.None: break;
            case RewardType.Trowel: TrowelAmount = value; break;
            case RewardType.Rake: RakeAmount = value; break;
            case RewardType.WaterPipe: WaterPipeAmount = value; break;
            case RewardType.Rocket: RocketAmount = value; break;
            case RewardType.Bomb: BombAmount = value; break;
            case RewardType.Pinwheel: PinwheelAmount = value; break;

            // For infinite items, reports always contain -1, whatever the duration.
            case RewardType.InfiniteHeart: InfiniteHeartAmount = -1; break;
            case RewardType.InfiniteRocket: InfiniteRocketAmount = -1; break;
            case RewardType.InfiniteBomb: InfiniteBombAmount = -1; break;
            case RewardType.InfinitePinwheel: InfinitePinwheelAmount = -1; break;

            // A kind without a field only leaves a note, and Of continues with the next reward.
            default: Run.Current.Note($"Reports have no amount for a reward of the kind {type}."); break;
        }
    }
}
