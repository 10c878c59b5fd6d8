using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>The gifts for gold medals: content/data/TournamentConfig.</summary>
public sealed class TournamentConfig
{
    /// <summary>So many medals fill the bar.</summary>
    public float MaxScore;
    public List<TournamentGiftConfig> GiftConfigs = [];

    public static TournamentConfig Current =>
        Run.Current.Get<Assets>().Load<TournamentConfig>($"data/TournamentConfig/{TranslationUtil.GetLanguageForCodeUsage()}/TournamentConfig")!;

    internal ProgressGifts Gifts() => new(ChallengePref.GiftsKey, MaxScore, [.. GiftConfigs.Select(gift => (gift.cupCount, gift.mData))]);
}

/// <param name="cupCount">Gold medals, not cups.</param>
public sealed record TournamentGiftConfig(int cupCount, RewardProgressData mData);
