using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tournaments;

/// <summary>One try at a level of the tournament.</summary>
sealed class TournamentAttempt(LevelParts parts) : IContest
{
    readonly KindCollector items = parts.Collectors.Tournament;
    int turn;

    /// <summary>The items that the tournament collects, or else cups, fewer with each try.</summary>
    int Reward => items.IsActive ? items.TotalItemCollected : CupsAt(turn);
    bool IsFirstTry => turn == 1;

    /// <summary>From the fourth try on the cups fall no further.</summary>
    public LoseNotice? Notice =>
        items.IsActive ? LoseNotice.Of(items)
        : CupsAt(turn + 1) < Reward ? LoseNotice.Fewer(LocalizationTerms.General.Popup.Tournament.CapLost, "cup", Reward, CupsAt(turn + 1))
        : null;

    int CupsAt(int turn) => TournamentLogic.GetCupByPlayedTurn(turn, isHard: parts.Level.CurrentLevelData.DifficultyUi != DifficultyUi.Normal);

    public void Begin()
    {
        TournamentLogic.StatPlayingLevel();
        turn = TournamentPref.LastLevelPlayedCount;
    }

    public void Win()
    {
        TournamentLogic.GoToNextLevel();
        if (IsFirstTry) TournamentPref.CurrentGoldMedal++;
    }

    public IEnumerator<Wait> ShowOver(Canvas board) => board.Open(new TournamentMedalProgressInLevelUI(Cups(), IsFirstTry)).ShowWithAnimations();

    public Prize TakeCrown()
    {
        var cups = Cups();
        TournamentLogic.IncreaseScore(cups.Won);
        return cups;
    }

    public void HandOver()
    {
        var told = CoreContainer.GameLevelController;
        if (items.IsActive) (told.TournamentHasCollectItemInLevel, told.TournamentItemCountCollected) = (true, items.TotalItemCollected);
    }

    Prize Cups() => new(items.IsActive ? Run.Current.Get<SpriteContainer>().GetSpriteByType(items.Kind) : Run.Current.Get<Pictures>().Of("cup"),
        TournamentPref.CurrentCup, Reward);
}
