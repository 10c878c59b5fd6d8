using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>Owed already, and waiting for its dialog.</summary>
/// <param name="Box">The colour of its box.</param>
public sealed record Present(Debt Debt, string Box)
{
    /// <summary>One dialog after the other.</summary>
    public static void ShowAll(IReadOnlyList<Present> presents, Action? then = null)
    {
        if (presents.Count == 0) then?.Invoke();
        else GiftUnpackerPopup.Show(presents[0].Debt, skin: presents[0].Box).OnExit(() => ShowAll([.. presents.Skip(1)], then));
    }

    /// <summary>None for a rank that wins nothing.</summary>
    public static IEnumerable<Present> Owe(string place, IReadOnlyList<RewardItem>? rewards, string box = "yellow") =>
        rewards is { Count: > 0 } ? [new(MainContainer.OwedRewards.Owe(new("Misc", place), rewards), GiftBoxSpriteContainer.FindByKey(box).SkinName)] : [];
}

/// <summary>The gifts along a contest's bar, each known by the count that earns it.</summary>
/// <param name="key">Of the stored list of those that were taken.</param>
/// <param name="full">The count that fills the bar.</param>
sealed class ProgressGifts(string key, float full, IReadOnlyList<(int Count, RewardProgressData Data)> gifts)
{
    List<int> taken = Stored.Json<List<int>>(key) ?? [];

    public float ShareOf(float count) => full <= 0 ? 1 : Math.Min(1, count / full);

    public IReadOnlyList<BarGift> OnBar => field ??=
    [
        .. gifts.Select(gift => new BarGift(ShareOf(gift.Count), gift.Data.RewardItems, () => taken.Contains(gift.Count))
        {
            Picture = GiftBoxSpriteContainer.FindByKey(gift.Data.SpriteKey).Sprite, Size = 84 * gift.Data.Scale, Caption = Kit.Digits(gift.Count),
        }),
    ];

    /// <summary>The furthest one that is earned and not yet taken.</summary>
    public BarGift? Waiting(int count) => OnBar.Where((gift, i) => gifts[i].Count <= count && !gift.IsGiven()).LastOrDefault();

    /// <summary>Marks and owes in one saving.</summary>
    public List<Present> TakeReached(int count)
    {
        taken = Stored.Json<List<int>>(key) ?? [];
        var reached = gifts.Where(gift => gift.Count <= count && !taken.Contains(gift.Count)).ToList();
        if (reached.Count == 0) return [];
        taken.AddRange(reached.Select(gift => gift.Count));
        Stored.SetJson(key, taken);
        return [.. reached.SelectMany(gift => Present.Owe(AnalyticsSourceSink.ItemPartTournament, gift.Data.RewardItems, gift.Data.SpriteKey))];
    }
}
