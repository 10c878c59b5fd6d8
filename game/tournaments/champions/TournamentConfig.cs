using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>The gifts that players get for gold medals. Loaded from content/data/TournamentConfig.</summary>
public sealed class TournamentConfig
{
    /// <summary>The number of medals at which the progress bar is full.</summary>
    public float MaxScore;
    public List<TournamentGiftConfig> GiftConfigs = [];

    public static TournamentConfig Current =>
        Run.Current.Get<Assets>()
            .Load<TournamentConfig>($"data/TournamentConfig/{TranslationUtil.GetLanguageForCodeUsage()}/TournamentConfig")!;

    internal ProgressGifts Gifts() => new(ChampionsPref.GiftsKey, MaxScore, [.. GiftConfigs.Select(gift => (gift.cupCount, gift.mData))]);
}

/// <param name="cupCount">The number of gold medals (not cups) for this gift.</param>
public sealed record TournamentGiftConfig(int cupCount, RewardProgressData mData);
