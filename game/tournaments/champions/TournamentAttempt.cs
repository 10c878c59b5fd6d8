using Wemble.Level;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>One try at a level of the tournament.</summary>
sealed class TournamentAttempt(LevelParts parts) : IContest
{
    const int Medals = 4;

    readonly KindCollector items = parts.Collectors.Tournament;
    int turn, cupsBefore, stored;

    public int LevelNumber { get; } = TournamentPref.CurrentLevel;
    public DifficultyUi Difficulty { get; } = TournamentLevels.GetCurrentLevelDifficulty();

    /// <summary>The items that the tournament collects, or else cups, fewer with each try.</summary>
    int Reward => items.IsActive ? items.TotalItemCollected : CupsAt(turn);
    bool IsFirstTry => turn == 1;

    /// <summary>From the fourth try on medal and cups fall no further.</summary>
    public LoseNotice? Notice =>
        items.IsActive ? LoseNotice.Of(items)
        : turn < Medals && !TournamentLogic.HasAnySpecialItem ? new(LocalizationTerms.Contest.Champions.NextTry, MedalsSideBySide)
        : null;

    int CupsAt(int turn) => TournamentLevels.GetCupByPlayedTurn(turn, Difficulty);
    static string MedalAt(int turn) => $"try-medal-{Math.Clamp(turn, 1, Medals)}";

    Component MedalsSideBySide() =>
        Row(18, Icon(MedalAt(turn), 110), LoseNotice.Fewer("", "cup", Reward, CupsAt(turn + 1)).Things(), Icon(MedalAt(turn + 1), 110));

    public void OfferAgain(LevelStartPanelManager panel) => TournamentLevels.Offer(panel);

    public void Begin()
    {
        TournamentLevels.StatPlayingLevel();
        turn = TournamentPref.LastLevelPlayedCount;
    }

    public void ShowStake()
    {
        if (!TournamentLogic.HasAnySpecialItem) Canvas.InFrontOf(parts.Camera, layer: 20).Open(new TournamentLevelMedalView(turn, MedalAt(turn), Reward));
    }

    /// <summary>The cups are saved with the win itself.</summary>
    public void Win()
    {
        cupsBefore = TournamentLogic.Cups;
        TournamentLevels.GoToNextLevel();
        if (IsFirstTry) TournamentPref.CurrentGoldMedal++;
        StoreReward();
    }

    void StoreReward()
    {
        TournamentLogic.Current.IncreaseScore(Reward - stored);
        stored = Reward;
    }

    public IEnumerator<Wait> ShowOver(Canvas board) => board.Open(new TournamentMedalProgressInLevelUI(Cups(), IsFirstTry)).ShowWithAnimations();

    /// <summary>Bonus time may have brought more items.</summary>
    public Prize TakeCrown()
    {
        StoreReward();
        return Cups();
    }

    Prize Cups() => new(items.IsActive ? Board.PiecePictures.GetSpriteByType(Run.Current.Get<SpriteContainer>(), items.Kind) : TournamentLogic.Counted, cupsBefore, Reward)
    {
        Medal = MedalAt(turn),
    };
}
